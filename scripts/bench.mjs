import { buildWeb, chromium, prepareLocal, run } from './tools.mjs';

prepareLocal();
const CHROMIUM = chromium();
buildWeb();
buildWeb('dist-bench', { KX_BENCH: '1' });
run(process.execPath, ['--import', 'tsx', 'bench/run.ts', 'dist', 'dist-bench'], { CHROMIUM });
