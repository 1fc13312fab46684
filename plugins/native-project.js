const fs = require('node:fs');
const path = require('node:path');
const {
  withAndroidManifest,
  withAppDelegate,
  withDangerousMod,
  withMainActivity,
} = require('expo/config-plugins');

const ROOT_COMPONENT = 'kxworks';

function replaceOnce(text, wanted, replacement) {
  if (!text.includes(wanted)) throw new Error(`The native template no longer holds: ${wanted}`);
  return text.replace(wanted, replacement);
}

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

/** Member data stays on this phone: no backup, no transfer to a new phone, HTTPS only. */
function withPrivateData(config) {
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

module.exports = (config) => withPrivateData(withRootComponent(config));
