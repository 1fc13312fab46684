import { buildWeb, chromium, prepareLocal, runTool } from './tools.mjs';

prepareLocal();
const CHROMIUM = chromium();

runTool('tsc', ['--project', 'tsconfig.json']);
runTool('tsc', ['--project', 'tsconfig.browser.json']);
runTool('eslint', ['.', '--max-warnings', '0']);
runTool('prettier', ['--check', '--log-level', 'warn', '.']);
runTool('jest', ['--silent=false']);
buildWeb();
runTool('playwright', ['test'], { CHROMIUM });
