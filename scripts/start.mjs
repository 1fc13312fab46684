import { buildWeb, installPackages, start } from './tools.mjs';

installPackages();
buildWeb();
start(process.execPath, ['--import', 'tsx', 'local-service/main.ts']);
