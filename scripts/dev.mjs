import { prepareLocal, start } from './tools.mjs';

const SERVICE_PORT = '8090';

prepareLocal();
start(process.execPath, ['--import', 'tsx', 'local-service/main.ts'], { PORT: SERVICE_PORT });
start('npx', ['--no-install', 'expo', 'start', '--web'], { KX_SERVICE_PORT: SERVICE_PORT });
