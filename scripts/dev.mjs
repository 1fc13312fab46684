import { prepareLocal, start } from './tools.mjs';

const SERVICE_PORT = '8090';
const METRO_PORT = '8081';

prepareLocal();
start(process.execPath, ['--import', 'tsx', 'local-service/main.ts'], {
  PORT: SERVICE_PORT,
  KX_ADDRESS: `http://localhost:${METRO_PORT}`,
});
start('npx', ['--no-install', 'expo', 'start', '--web', '--port', METRO_PORT], {
  KX_SERVICE_PORT: SERVICE_PORT,
  // Metro doesn't forward websockets, so the app connects to the service itself.
  EXPO_PUBLIC_KX_SOCKET: `ws://127.0.0.1:${SERVICE_PORT}/ws`,
});
