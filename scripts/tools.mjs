import { spawn, spawnSync } from 'node:child_process';
import { accessSync, constants, copyFileSync, existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseEnv } from 'node:util';

// Only Node's own modules here: nothing is installed when a fresh clone starts.
const root = path.resolve(path.dirname(fileURLToPath(import.meta.url)), '..');
process.chdir(root);

const LOCK = 'package-lock.json';
const INSTALLED = 'node_modules/.installed-lock.json';
const onWindows = process.platform === 'win32';

/** Runs a command to its end; a failure ends this script with the same code. */
export function run(command, args = [], env = {}) {
  const { status } = spawnSync(command, args, {
    stdio: 'inherit',
    shell: onWindows,
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', ...env },
  });
  if (status !== 0) process.exit(status ?? 1);
}

export const runTool = (tool, args, env) => run('npx', ['--no-install', tool, ...args], env);

/** Starts a command that runs until this script is ended. */
export function start(command, args, env = {}) {
  const child = spawn(command, args, {
    stdio: 'inherit',
    shell: onWindows,
    env: { ...process.env, ...env },
  });
  const end = () => child.kill('SIGTERM');
  process.on('exit', end);
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(0));
  return child;
}

/** Installs the packages if the lock file has changed since the last time. */
export function installPackages() {
  const upToDate =
    existsSync(INSTALLED) && readFileSync(INSTALLED, 'utf8') === readFileSync(LOCK, 'utf8');
  if (upToDate) return;
  console.log('Installing packages…');
  run('npm', ['ci', '--no-audit', '--no-fund']);
  copyFileSync(LOCK, INSTALLED);
}

/**
 * For all that is tried, tested or measured here: the app talks to the service on this machine,
 * even if `.env.local` or the shell name the real one.
 */
export function prepareLocal() {
  installPackages();
  const settings = parseEnv(readFileSync('.env', 'utf8'));
  Object.assign(process.env, settings, { EXPO_NO_DOTENV: '1' });
}

export const buildWeb = (folder = 'dist', env = {}) =>
  runTool('expo', ['export', '--platform', 'web', '--output-dir', folder], env);

function onPath(name) {
  for (const folder of (process.env.PATH ?? '').split(path.delimiter)) {
    const file = path.join(folder, name);
    try {
      accessSync(file, constants.X_OK);
      return file;
    } catch {
      // Not in this folder.
    }
  }
  return null;
}

const browsers = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

const findBrowser = () =>
  process.env.CHROMIUM ??
  browsers
    .map((name) => (path.isAbsolute(name) ? existsSync(name) && name : onPath(name)))
    .find(Boolean);

/** Typefaces for members' names in Bengali and Hindi: without them PDFs can't show such names. */
const typefaces = { bn: 'fonts-lohit-beng-bengali', hi: 'fonts-lohit-deva' };

const canShow = (language) => spawnSync('fc-list', [`:lang=${language}`]).stdout?.length > 0;

/** Finds the browser on this machine. On Debian, as root, it first installs what is missing. */
export function chromium() {
  if (onPath('apt-get') && process.getuid?.() === 0) {
    const missing = [
      !findBrowser() && 'chromium',
      !onPath('fc-list') && 'fontconfig',
      ...Object.entries(typefaces).map(([language, face]) => !canShow(language) && face),
    ].filter(Boolean);
    if (missing.length) {
      console.log(`Installing ${missing.join(', ')}…`);
      const install = ['install', '-y', '-qq', '--no-install-recommends', ...missing];
      run('apt-get', ['update', '-qq']);
      run('apt-get', install, { DEBIAN_FRONTEND: 'noninteractive' });
    }
  }
  const found = findBrowser();
  if (found) return found;
  // Playwright's own copy, for a machine that may download it.
  runTool('playwright', ['install', 'chromium']);
  return '';
}
