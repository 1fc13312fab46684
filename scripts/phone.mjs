import { rmSync } from 'node:fs';

import { installPackages, runTool } from './tools.mjs';

const [platform, ...options] = process.argv.slice(2);

installPackages();
// Expo keeps a native project that exists, but an old one lacks later changes in `plugins`.
rmSync(platform, { recursive: true, force: true });
runTool('expo', [`run:${platform}`, ...options]);
