import { buildWeb, prepareLocal, start } from './tools.mjs';

prepareLocal();
buildWeb();
start(process.execPath, ['--import', 'tsx', 'local-service/main.ts']);
