import type { ConfigContext, ExpoConfig } from 'expo/config';
import { expo } from './app.json';
import { version } from './package.json';
import adNetworks from './phone/adNetworks.json';
import { findMissingPatches } from './phone/patches.mjs';
import { settings, findSettingWarnings, findSettingErrors } from './phone/settings.mjs';

// Warnings are printed here, because Expo calls `appConfig` several times per command.
for (const warning of findSettingWarnings()) console.warn(warning);

function requireSetting(name: string): string {
  const value = settings[name];
  if (!value) throw new Error(`The setting ${name} is missing. See .env for an example.`);
  return value;
}

/** Turns version 1.2.3 into 1002003. The stores only accept builds with a higher number than the last one. */
function getBuildNumber(): number {
  if (!/^\d{1,3}\.\d{1,3}\.\d{1,3}$/.test(version))
    throw new Error(
      `The version in package.json must be three numbers up to 999, such as 1.2.3, not ${version}`,
    );
  return version.split('.').reduce((number, part) => number * 1000 + Number(part), 0);
}

const { name, slug, android } = expo;

const MICROPHONE_REASON = `${name} uses the microphone for voice search.`;
const CAMERA_REASON = `${name} uses the camera so that you can take a profile picture.`;
const PHOTOS_REASON = `${name} needs access to your photos so that you can choose a profile picture.`;
const SAVE_PHOTOS_REASON = `${name} adds a picture to your photos when you choose to save it.`;
const LOCAL_NETWORK_REASON = `${name} looks for TVs on your network so that you can cast to them.`;
const TRACKING_REASON = `${name} uses this to show you recommendations and ads that suit you.`;

/** Phones only reveal whether an app is installed if it's listed here: by package on Android, by URL scheme on iOS. */
const PARTNER_APPS = {
  android: ['com.graymatrix.did', 'com.sonyliv', 'com.suntv.sunnxt'],
  ios: ['zee5', 'sonyliv', 'sunnxt'],
};
/** URL schemes of the payment apps that the checkout sheet offers on iOS. Its Android SDK has its own list. */
const PAYMENT_APPS = ['tez', 'phonepe', 'paytmmp'];

/** Fonts to embed in the native projects, so that startup doesn't wait for them. Styles use their `fontFamily`. */
const FONT_FACES = [
  { fontFamily: 'IBMPlexSans-Regular', file: 'ibm-plex-sans/400Regular/IBMPlexSans_400Regular', weight: 400 },
  { fontFamily: 'IBMPlexSans-Medium', file: 'ibm-plex-sans/500Medium/IBMPlexSans_500Medium', weight: 500 },
  {
    fontFamily: 'IBMPlexSans-SemiBold',
    file: 'ibm-plex-sans/600SemiBold/IBMPlexSans_600SemiBold',
    weight: 600,
  },
  { fontFamily: 'IBMPlexSans-Bold', file: 'ibm-plex-sans/700Bold/IBMPlexSans_700Bold', weight: 700 },
  { fontFamily: 'Montserrat-Light', file: 'montserrat/300Light/Montserrat_300Light', weight: 300 },
  {
    fontFamily: 'Montserrat-ExtraBold',
    file: 'montserrat/800ExtraBold/Montserrat_800ExtraBold',
    weight: 800,
  },
].map(({ file, ...face }) => ({ ...face, path: `./node_modules/@expo-google-fonts/${file}.ttf` }));

/** Extends `app.json` with the native configuration that the SDKs behind src/platform need. */
export default function appConfig({ config }: ConfigContext): ExpoConfig {
  // Patches and settings are checked here, because every build reads this configuration.
  const missingPatches = findMissingPatches();
  if (missingPatches.length)
    throw new Error(
      `Run "npm run postinstall" first. These patches have not been applied: ${missingPatches.join(', ')}`,
    );
  const settingErrors = findSettingErrors();
  if (settingErrors.length) throw new Error(`Fix these settings in .env.local:\n${settingErrors.join('\n')}`);

  const webSiteHost = new URL(requireSetting('EXPO_PUBLIC_WEB_SITE_ROOT')).host;
  return {
    ...config,
    name,
    slug,
    android: {
      ...config.android,
      versionCode: getBuildNumber(),
      googleServicesFile: requireSetting('FIREBASE_ANDROID_FILE'),
      permissions: [
        'ACCESS_NETWORK_STATE', // offline messages and video quality
        'CAMERA', // profile picture
        'POST_NOTIFICATIONS',
        'READ_SMS', // sign-in codes
        'RECORD_AUDIO', // voice search
        'VIBRATE', // notifications on Android 7
        'WRITE_EXTERNAL_STORAGE', // profile picture, up to Android 10
        'com.google.android.gms.permission.AD_ID', // ads and install attribution
      ],
      // SDKs and the project template request these permissions, but the app doesn't need them.
      blockedPermissions: ['ACCESS_WIFI_STATE', 'READ_EXTERNAL_STORAGE', 'SYSTEM_ALERT_WINDOW'],
      intentFilters: [
        {
          action: 'VIEW',
          autoVerify: true,
          category: ['BROWSABLE', 'DEFAULT'],
          data: [{ scheme: 'https', host: webSiteHost }],
        },
      ],
    },
    ios: {
      bundleIdentifier: android.package,
      ...config.ios,
      buildNumber: String(getBuildNumber()),
      googleServicesFile: requireSetting('FIREBASE_IOS_FILE'),
      usesAppleSignIn: true,
      associatedDomains: [`applinks:${webSiteHost}`],
      entitlements: { 'aps-environment': 'production' },
      // The tracking domain of Firebase Analytics, which iOS blocks until the user allows tracking. Other tracking SDKs
      // have their own privacy manifests.
      privacyManifests: {
        NSPrivacyTracking: true,
        NSPrivacyTrackingDomains: ['app-analytics-services-att.com'],
      },
      infoPlist: {
        NSLocalNetworkUsageDescription: LOCAL_NETWORK_REASON,
        NSPhotoLibraryUsageDescription: PHOTOS_REASON,
        // Required because the share sheet offers to save the shared image.
        NSPhotoLibraryAddUsageDescription: SAVE_PHOTOS_REASON,
        // The app turns this on once the user allows tracking.
        FIREBASE_ANALYTICS_COLLECTION_ENABLED: false,
        UIBackgroundModes: ['remote-notification'],
        // The player switches to landscape, and iOS only allows the orientations listed here.
        UISupportedInterfaceOrientations: [
          'UIInterfaceOrientationPortrait',
          'UIInterfaceOrientationLandscapeLeft',
          'UIInterfaceOrientationLandscapeRight',
        ],
      },
    },
    plugins: [
      ...(config.plugins ?? []),
      [
        'expo-build-properties',
        {
          android: { extraMavenRepos: ['https://sdk.smartlook.com/android/release'] },
          ios: {
            // iOS terminates apps built with Xcode 27 at launch if they don't support scenes.
            enableSceneSupport: true,
            // Firebase's iOS pods only build as static frameworks.
            useFrameworks: 'static',
            // The public headers of these pods import React's, which isn't allowed in frameworks.
            forceStaticLinking: [
              'RNFBApp',
              'RNFBAnalytics',
              'RNFBMessaging',
              'react-native-appsflyer',
              'react-native-google-cast',
            ],
          },
        },
      ],
      // Release builds with this many modules need more memory than the template's default.
      ['./phone/withGradleSettings', { 'org.gradle.jvmargs': '-Xmx4096m -XX:MaxMetaspaceSize=1024m' }],
      '@react-native-firebase/app',
      ['./phone/withPushNotifications', { icon: './src/assets/launcher/notification-icon.png' }],
      [
        'react-native-google-mobile-ads',
        {
          androidAppId: requireSetting('ADS_ANDROID_APP_ID'),
          iosAppId: requireSetting('ADS_IOS_APP_ID'),
          // Delays measurement until the first ad, which only loads once the user has allowed or refused tracking.
          delayAppMeasurementInit: true,
          // Apple attributes installs from ads to these networks.
          skAdNetworkItems: adNetworks.map((id) => `${id}.skadnetwork`),
        },
      ],
      [
        'react-native-fbsdk-next',
        {
          appID: requireSetting('FACEBOOK_APP_ID'),
          clientToken: requireSetting('FACEBOOK_CLIENT_TOKEN'),
          displayName: name,
          isAutoInitEnabled: true,
          scheme: `fb${requireSetting('FACEBOOK_APP_ID')}`,
          iosUserTrackingPermission: TRACKING_REASON,
        },
      ],
      [
        '@react-native-google-signin/google-signin',
        { iosUrlScheme: requireSetting('GOOGLE_IOS_URL_SCHEME') },
      ],
      [
        'expo-font',
        {
          // iOS reads the names from the font files. They match `fontFamily`.
          ios: { fonts: FONT_FACES.map(({ path }) => path) },
          android: {
            fonts: FONT_FACES.map(({ fontFamily, path, weight }) => ({
              fontFamily,
              fontDefinitions: [{ path, weight }],
            })),
          },
        },
      ],
      'expo-apple-authentication',
      // Pages are laid out from left to right, whatever the phone's language.
      ['expo-localization', { supportsRTL: false }],
      [
        'react-native-google-cast',
        {
          receiverAppId: requireSetting('CAST_RECEIVER_APP_ID'),
          // Pinned, because builds would otherwise use the newest version, compatible or not.
          androidPlayServicesCastFrameworkVersion: '22.1.0',
          // Adds the screen that opens from the system's cast notification.
          expandedController: true,
          // Starting discovery triggers iOS's local network prompt, so only the player starts it.
          iosDisableDiscoveryAutostart: true,
          iosStartDiscoveryAfterFirstTapOnCastButton: false,
        },
      ],
      'react-native-appsflyer',
      [
        './phone/withMoEngage',
        {
          workspaceId: requireSetting('EXPO_PUBLIC_MOENGAGE_APP_ID'),
          dataCenter: Number(requireSetting('MOENGAGE_DATA_CENTER')),
        },
      ],
      ['expo-tracking-transparency', { userTrackingPermission: TRACKING_REASON }],
      [
        'expo-speech-recognition',
        { microphonePermission: MICROPHONE_REASON, speechRecognitionPermission: MICROPHONE_REASON },
      ],
      [
        'expo-camera',
        {
          cameraPermission: CAMERA_REASON,
          // This plugin writes the same Info.plist entry as the speech recognition plugin, so both need the same text.
          microphonePermission: MICROPHONE_REASON,
          barcodeScannerEnabled: false,
        },
      ],
      ['react-native-share', { android: PARTNER_APPS.android, ios: [...PARTNER_APPS.ios, ...PAYMENT_APPS] }],
      ['expo-screen-orientation', { initialOrientation: 'PORTRAIT' }],
      './phone/withoutStaleLinks',
      ['./phone/withDeviceData', { maxMegabytes: 100 }],
      // withDeviceData already excludes all data from backups.
      ['expo-secure-store', { faceIDPermission: false, configureAndroidBackup: false }],
    ],
  };
}
