import { readFileSync, rmSync } from 'node:fs';

import { prepareLocal, runTool } from '../scripts/tools.mjs';

const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const ACTIVITY = 'android/app/src/main/java/com/tarnwick/kxworks/MainActivity.kt';
const APPLICATION = 'android/app/src/main/java/com/tarnwick/kxworks/MainApplication.kt';
const GRADLE = 'android/app/build.gradle';
const PLIST = 'ios/KX/Info.plist';
const DELEGATE = 'ios/KX/AppDelegate.swift';
const PICKER = 'node_modules/expo-image-picker/ios/MediaHandler.swift';

/** What app stores, users and their data rely on, and where the native projects ensure it. */
const wanted = [
  ['member data are in no backup', MANIFEST, /android:allowBackup="false"/],
  ['no answer is written to the disk', DELEGATE, /diskCapacity: 0[^]*startReactNative/],
  ['every request uses HTTPS', MANIFEST, /android:usesCleartextTraffic="false"/],
  ['every request uses HTTPS', PLIST, /<key>NSAllowsArbitraryLoads<\/key>\s*<false\/>/],
  ['no position in the background', MANIFEST, /^(?![^]*ACCESS_BACKGROUND_LOCATION)/],
  ['no position in the background', PLIST, /^(?![^]*UIBackgroundModes)/],
  ['no text for a position that is never asked for', PLIST, /^(?![^]*NSLocationAlwaysUsage)/],
  ['the App Store accepts the location library', PLIST, /NSMotionUsageDescription/],
  ['another text size ends no session', MANIFEST, /configChanges="[^"]*\bfontScale\b/],
  ['another display size ends no session', MANIFEST, /configChanges="[^"]*\bdensity\b/],
  ['another language ends no session', MANIFEST, /configChanges="[^"]*\blocale\b/],
  ['a new keyboard or scanner ends no session', MANIFEST, /configChanges="[^"]*\bnavigation\b/],
  ['no write is sent again by the phone', APPLICATION, /isOneShot\(\) = true[^]*OneShotBody\(it\)/],
  ['no write reuses an idle connection', APPLICATION, /connections\.evictAll\(\)/],
  ['the splash goes away if the user leaves meanwhile', ACTIVITY, /clearOnExitAnimationListener/],
  ['picking a photo crashes no app', PICKER, /contains\(\.livePhotos\) && itemProvider/],
  ['the buttons of the phone turn dark with the app', ACTIVITY, /isAppearanceLightNavigationBars/],
  ['the build number is set', GRADLE, /versionCode [1-9]\d{4,}\b/],
  ['the build number is set', PLIST, /<key>CFBundleVersion<\/key>\s*<string>[1-9]\d{4,}</],
  [
    'a release is signed with its own key',
    GRADLE,
    /release \{\s+def named = System\.getenv\('KX_ANDROID_KEYSTORE'/,
  ],
  [
    'only debug builds are signed with the public key',
    GRADLE,
    /^(?![^]*signingConfigs\.debug[^]*signingConfigs\.debug)/,
  ],
];

prepareLocal();
const folders = ['android', 'ios', 'dist-phones'];
const clear = () => folders.forEach((folder) => rmSync(folder, { recursive: true, force: true }));

clear();
const phones = ['--platform', 'android', '--platform', 'ios'];
runTool('expo', ['export', ...phones, '--output-dir', 'dist-phones']);
runTool('expo', ['prebuild', '--no-install']);
const failed = wanted.filter(([, file, pattern]) => !pattern.test(readFileSync(file, 'utf8')));
clear();

for (const [rule, file] of failed) console.error(`${file} breaks the rule: ${rule}`);
process.exitCode = failed.length ? 1 : 0;
