import { rmSync } from 'node:fs';

import { installPackages, runTool } from './tools.mjs';

const [platform, ...options] = process.argv.slice(2);

installPackages();
// Expo writes a native project only where there is none: an older one lacks what `plugins` got since.
rmSync(platform, { recursive: true, force: true });
runTool('expo', [`run:${platform}`, ...options]);
