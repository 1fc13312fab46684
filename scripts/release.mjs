import { existsSync, rmSync } from 'node:fs';
import path from 'node:path';

import { installPackages, run, runTool } from './tools.mjs';

installPackages();
for (const file of ['.env.local', '.env']) if (existsSync(file)) process.loadEnvFile(file);

const { env } = process;
if (!env.KX_ANDROID_KEYSTORE || !env.EXPO_PUBLIC_KX_API_V1.startsWith('https://')) {
  console.error(
    'A release needs its key and the real service’s addresses in .env.local: README.md.',
  );
  process.exit(1);
}

rmSync('android', { recursive: true, force: true });
runTool('expo', ['prebuild', '--platform', 'android', '--no-install']);
run(path.resolve('android/gradlew'), ['-p', 'android', 'app:bundleRelease']);
console.log('\nFor the store: android/app/build/outputs/bundle/release/app-release.aab');
