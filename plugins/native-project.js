const fs = require('node:fs');
const path = require('node:path');
const {
  AndroidConfig,
  withAndroidManifest,
  withAppBuildGradle,
  withAppDelegate,
  withDangerousMod,
  withMainActivity,
} = require('expo/config-plugins');

const { replaceOnce } = require('./replace-once');

const ROOT_COMPONENT = 'kxworks';

/** The native projects start the root component that `index.ts` registers under the app's name. */
function withRootComponent(config) {
  config = withMainActivity(config, (mod) => {
    mod.modResults.contents = replaceOnce(
      mod.modResults.contents,
      'getMainComponentName(): String = "main"',
      `getMainComponentName(): String = "${ROOT_COMPONENT}"`,
    );
    return mod;
  });
  return withAppDelegate(config, (mod) => {
    mod.modResults.contents = replaceOnce(
      mod.modResults.contents,
      'withModuleName: "main"',
      `withModuleName: "${ROOT_COMPONENT}"`,
    );
    return mod;
  });
}

const DOMAINS = ['root', 'file', 'database', 'sharedpref', 'external'];
const EXCLUDED = DOMAINS.map((domain) => `    <exclude domain="${domain}" path="." />`).join('\n');
const EXTRACTION_RULES = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${EXCLUDED}
  </cloud-backup>
  <device-transfer>
${EXCLUDED}
  </device-transfer>
</data-extraction-rules>
`;

const REACT_BEGINS = '    let delegate = ReactNativeDelegate()\n';

/**
 * React Native's requests use the shared cache (`defaultSessionConfiguration` in
 * RCTHTTPRequestHandler.mm), which otherwise writes each answer into `Cache.db`.
 */
const MEMORY_CACHE =
  '    URLCache.shared = URLCache(memoryCapacity: 4_000_000, diskCapacity: 0, directory: nil)\n';

/**
 * Member data stays on this phone: no backup, no transfer to a new phone, HTTPS only. The service's
 * answers are never written to the phone's disk.
 */
function withPrivateData(config) {
  config = withAppDelegate(config, (mod) => {
    mod.modResults.contents = replaceOnce(
      mod.modResults.contents,
      REACT_BEGINS,
      MEMORY_CACHE + REACT_BEGINS,
    );
    return mod;
  });
  config = withAndroidManifest(config, (mod) => {
    const application = mod.modResults.manifest.application[0].$;
    application['android:allowBackup'] = 'false';
    application['android:dataExtractionRules'] = '@xml/data_extraction_rules';
    application['android:usesCleartextTraffic'] = 'false';
    return mod;
  });
  return withDangerousMod(config, [
    'android',
    (mod) => {
      const folder = path.join(mod.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      fs.mkdirSync(folder, { recursive: true });
      fs.writeFileSync(path.join(folder, 'data_extraction_rules.xml'), EXTRACTION_RULES);
      return mod;
    },
  ]);
}

/** Changes that must not end the session: Android restarts the app after any that isn't listed. */
const CHANGES = [
  'fontScale',
  'fontWeightAdjustment',
  'density',
  'colorMode',
  'locale',
  'layoutDirection',
  'grammaticalGender',
  // Changes when a Bluetooth keyboard or scanner connects.
  'navigation',
  'touchscreen',
];

function withChangingPhone(config) {
  return withAndroidManifest(config, (mod) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(mod.modResults).$;
    const known = activity['android:configChanges'].split('|');
    activity['android:configChanges'] = [...new Set([...known, ...CHANGES])].join('|');
    return mod;
  });
}

const ACTIVITY = 'class MainActivity : ReactActivity() {\n';
const BEFORE_IMPORTS = 'import com.facebook.react.ReactActivity\n';
const IMPORTS = `import android.content.res.Configuration
import androidx.core.view.WindowCompat
`;
const COLOUR_BUTTONS = `  override fun onConfigurationChanged(newConfig: Configuration) {
    super.onConfigurationChanged(newConfig)
    val night = resources.configuration.uiMode and Configuration.UI_MODE_NIGHT_MASK
    val light =
      night != Configuration.UI_MODE_NIGHT_YES && Build.VERSION.SDK_INT >= Build.VERSION_CODES.O
    WindowCompat.getInsetsController(window, window.decorView).isAppearanceLightNavigationBars =
      light
    // Later versions choose the colour behind the buttons by themselves.
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.Q) {
      window.navigationBarColor = (if (light) 0xE6FFFFFF else 0x801B1B1B).toInt()
    }
  }

`;

/**
 * React Native colours the bar with Android's three buttons only when the activity opens
 * (`enableEdgeToEdge` of its `WindowUtil.kt`): the bar would stay white when the app turns dark.
 */
function withNavigationBar(config) {
  return withMainActivity(config, (mod) => {
    const text = replaceOnce(mod.modResults.contents, BEFORE_IMPORTS, IMPORTS + BEFORE_IMPORTS);
    mod.modResults.contents = replaceOnce(text, ACTIVITY, ACTIVITY + COLOUR_BUTTONS);
    return mod;
  });
}

/**
 * Anyone can sign with the template's key. If no other key is set, the build stops at a missing
 * file, whose name says why.
 */
const RELEASE_KEY = `        release {
            def named = System.getenv('KX_ANDROID_KEYSTORE') ?: 'KX_ANDROID_KEYSTORE is not set'
            storeFile new File(projectRoot).toPath().resolve(named).toFile()
            storePassword System.getenv('KX_ANDROID_KEYSTORE_PASSWORD')
            keyAlias System.getenv('KX_ANDROID_KEY')
            keyPassword System.getenv('KX_ANDROID_KEY_PASSWORD')
        }
`;

const BEFORE_KEY = 'signed-apk-android.\n            signingConfig signingConfigs.';

function withReleaseKey(config) {
  return withAppBuildGradle(config, (mod) => {
    const blocks = 'signingConfigs {\n';
    const withKey = replaceOnce(mod.modResults.contents, blocks, blocks + RELEASE_KEY);
    mod.modResults.contents = replaceOnce(withKey, `${BEFORE_KEY}debug`, `${BEFORE_KEY}release`);
    return mod;
  });
}

module.exports = (config) =>
  [withRootComponent, withPrivateData, withChangingPhone, withNavigationBar, withReleaseKey].reduce(
    (changed, change) => change(changed),
    config,
  );
