const { copyFileSync, mkdirSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

const { addMetaDataItemToMainApplication, ensureToolsAvailable, getMainApplicationOrThrow } =
  AndroidConfig.Manifest;

// Android delivers a message to one service only, and this one would drop MoEngage's. The receiver would start the
// whole app in the background for each message.
const FIREBASE = 'io.invertase.firebase.messaging.ReactNativeFirebaseMessaging';
const LEFT_OUT = { service: `${FIREBASE}Service`, receiver: `${FIREBASE}Receiver` };

/** Sets up push messages on Android: who receives them, and their icon, a white shape without a background. */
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
    for (const [kind, name] of Object.entries(LEFT_OUT))
      app[kind] = [
        ...(app[kind] ?? []).filter(({ $ }) => $['android:name'] !== name),
        { $: { 'android:name': name, 'tools:node': 'remove' } },
      ];
    return project;
  });
  return withDangerousMod(config, [
    'android',
    (project) => {
      const { projectRoot, platformProjectRoot } = project.modRequest;
      // Android scales the largest one down.
      const folder = join(platformProjectRoot, 'app/src/main/res/drawable-xxxhdpi');
      mkdirSync(folder, { recursive: true });
      copyFileSync(join(projectRoot, icon), join(folder, 'notification_icon.png'));
      return project;
    },
  ]);
};
