import { buildWeb, chromium, prepareLocal, runTool } from './tools.mjs';

/** The test files to run alone, as in `npm test -- e2e/merges.spec.ts`. */
const chosen = process.argv.slice(2);
const all = chosen.length === 0;
const journeys = chosen.filter((file) => file.startsWith('e2e'));
const unitTests = chosen.filter((file) => !file.startsWith('e2e'));

prepareLocal();

if (all) {
  runTool('tsc', ['--project', 'tsconfig.json']);
  runTool('tsc', ['--project', 'tsconfig.browser.json']);
  runTool('eslint', ['.', '--max-warnings', '0']);
  runTool('prettier', ['--check', '--log-level', 'warn', '.']);
}
if (all || unitTests.length) runTool('jest', ['--silent=false', ...unitTests]);
if (all || journeys.length) {
  const CHROMIUM = chromium();
  buildWeb();
  runTool('playwright', ['test', ...journeys], { CHROMIUM });
}
