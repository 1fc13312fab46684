import { buildWeb, chromium, installPackages, run } from './tools.mjs';

installPackages();
const CHROMIUM = chromium();
buildWeb();
buildWeb('dist-bench', { KX_BENCH: '1' });
run(process.execPath, ['--import', 'tsx', 'bench/run.ts', 'dist', 'dist-bench'], { CHROMIUM });
