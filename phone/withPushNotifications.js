const { copyFileSync, mkdirSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

const { addMetaDataItemToMainApplication, ensureToolsAvailable, getMainApplicationOrThrow } =
  AndroidConfig.Manifest;

// Android delivers each message to a single service. Firebase's service would drop MoEngage's messages, and Firebase's
// receiver would start the whole app in the background for each message.
const FIREBASE_CLASS_PREFIX = 'io.invertase.firebase.messaging.ReactNativeFirebaseMessaging';
const REMOVED_COMPONENTS = {
  service: `${FIREBASE_CLASS_PREFIX}Service`,
  receiver: `${FIREBASE_CLASS_PREFIX}Receiver`,
};

/**
 * Sets up push notifications on Android: lets MoEngage receive them, and adds their icon, which must be white on a
 * transparent background.
 */
module.exports = function withPushNotifications(config, { icon }) {
  config = withAndroidManifest(config, (project) => {
    project.modResults = ensureToolsAvailable(project.modResults);
    const application = getMainApplicationOrThrow(project.modResults);
    addMetaDataItemToMainApplication(
      application,
      'com.google.firebase.messaging.default_notification_icon',
      '@drawable/notification_icon',
      'resource',
    );
    for (const [element, name] of Object.entries(REMOVED_COMPONENTS))
      application[element] = [
        ...(application[element] ?? []).filter(({ $ }) => $['android:name'] !== name),
        { $: { 'android:name': name, 'tools:node': 'remove' } },
      ];
    return project;
  });
  return withDangerousMod(config, [
    'android',
    (project) => {
      const { projectRoot, platformProjectRoot } = project.modRequest;
      // Android scales the icon down for screens with a lower density.
      const folder = join(platformProjectRoot, 'app/src/main/res/drawable-xxxhdpi');
      mkdirSync(folder, { recursive: true });
      copyFileSync(join(projectRoot, icon), join(folder, 'notification_icon.png'));
      return project;
    },
  ]);
};
