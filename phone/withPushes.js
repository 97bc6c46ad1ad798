const { copyFileSync, mkdirSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

const { addMetaDataItemToMainApplication, ensureToolsAvailable, getMainApplicationOrThrow } =
  AndroidConfig.Manifest;

const EMPTY_SERVICE = 'io.invertase.firebase.messaging.ReactNativeFirebaseMessagingService';

/** Who receives push messages on Android, and the icon that they are shown with: its shape, white on nothing. */
module.exports = function withPushes(config, { icon }) {
  config = withAndroidManifest(config, (project) => {
    project.modResults = ensureToolsAvailable(project.modResults);
    const app = getMainApplicationOrThrow(project.modResults);
    addMetaDataItemToMainApplication(
      app,
      'com.google.firebase.messaging.default_notification_icon',
      '@drawable/notification_icon',
      'resource',
    );
    // Android hands a message to one service only, and this one would drop those of MoEngage.
    app.service = [
      ...(app.service ?? []).filter(({ $ }) => $['android:name'] !== EMPTY_SERVICE),
      { $: { 'android:name': EMPTY_SERVICE, 'tools:node': 'remove' } },
    ];
    return project;
  });
  return withDangerousMod(config, [
    'android',
    (project) => {
      const { projectRoot, platformProjectRoot } = project.modRequest;
      // Android draws smaller ones from the largest.
      const folder = join(platformProjectRoot, 'app/src/main/res/drawable-xxxhdpi');
      mkdirSync(folder, { recursive: true });
      copyFileSync(join(projectRoot, icon), join(folder, 'notification_icon.png'));
      return project;
    },
  ]);
};
