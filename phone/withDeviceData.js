const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');
const withGradleSettings = require('./withGradleSettings');

const everything = ['root', 'file', 'database', 'sharedpref', 'external']
  .map((domain) => `    <exclude domain="${domain}" path="." />`)
  .join('\n');
const RULES = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${everything}
  </cloud-backup>
  <device-transfer>
${everything}
  </device-transfer>
</data-extraction-rules>
`;

/**
 * Sets how much the app may store on an Android phone, and keeps its data from being copied to another one, which would
 * take over the session and the push identity. Moving to a new phone copies app data even if backups are off.
 */
module.exports = function withDeviceData(config, { megabytes }) {
  config = withGradleSettings(config, { AsyncStorage_db_size_in_MB: megabytes });
  config = withAndroidManifest(config, (project) => {
    const { ensureToolsAvailable, getMainApplicationOrThrow } = AndroidConfig.Manifest;
    project.modResults = ensureToolsAvailable(project.modResults);
    const rules = {
      'android:allowBackup': 'false',
      'android:fullBackupContent': 'false',
      'android:dataExtractionRules': '@xml/data_extraction_rules',
    };
    // SDKs have their own rules, and conflicting ones break the build.
    const replaced = { 'tools:replace': Object.keys(rules).join() };
    Object.assign(getMainApplicationOrThrow(project.modResults).$, rules, replaced);
    return project;
  });
  return withDangerousMod(config, [
    'android',
    (project) => {
      const folder = join(project.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      mkdirSync(folder, { recursive: true });
      writeFileSync(join(folder, 'data_extraction_rules.xml'), RULES);
      return project;
    },
  ]);
};
