const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');
const withGradleSettings = require('./withGradleSettings');

const EXCLUDE_ALL = ['root', 'file', 'database', 'sharedpref', 'external']
  .map((domain) => `    <exclude domain="${domain}" path="." />`)
  .join('\n');
const EXTRACTION_RULES = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${EXCLUDE_ALL}
  </cloud-backup>
  <device-transfer>
${EXCLUDE_ALL}
  </device-transfer>
</data-extraction-rules>
`;

/**
 * Sets how much data AsyncStorage may hold on an Android phone, and excludes all data from backups and from copies to
 * another phone. A copy would share the session and the push token. `allowBackup` alone doesn't prevent copies to a new
 * phone.
 */
module.exports = function withDeviceData(config, { maxMegabytes }) {
  config = withGradleSettings(config, { AsyncStorage_db_size_in_MB: maxMegabytes });
  config = withAndroidManifest(config, (project) => {
    const { ensureToolsAvailable, getMainApplicationOrThrow } = AndroidConfig.Manifest;
    project.modResults = ensureToolsAvailable(project.modResults);
    const attributes = {
      'android:allowBackup': 'false',
      'android:fullBackupContent': 'false',
      'android:dataExtractionRules': '@xml/data_extraction_rules',
    };
    // SDK manifests set these attributes, too. The build fails on conflicts that it isn't told to resolve.
    const replaceAttribute = { 'tools:replace': Object.keys(attributes).join() };
    Object.assign(getMainApplicationOrThrow(project.modResults).$, attributes, replaceAttribute);
    return project;
  });
  return withDangerousMod(config, [
    'android',
    (project) => {
      const folder = join(project.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      mkdirSync(folder, { recursive: true });
      writeFileSync(join(folder, 'data_extraction_rules.xml'), EXTRACTION_RULES);
      return project;
    },
  ]);
};
