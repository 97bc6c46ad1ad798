import type { ConfigContext, ExpoConfig } from 'expo/config';
import { expo } from './app.json';
import { version } from './package.json';
import adNetworks from './phone/adNetworks.json';
import { missingPatches } from './phone/patches.mjs';
import { settings, settingsToLookAt, wrongSettings } from './phone/settings.mjs';

// Once for each command, which asks for the configuration several times.
for (const remark of settingsToLookAt()) console.warn(remark);

function setting(name: string): string {
  const value = settings[name];
  if (!value) throw new Error(`The setting ${name} is missing; see .env`);
  return value;
}

/** The stores take only builds with a higher number than the last one: 1.2.3 is number 1002003. */
function buildNumber(): number {
  if (!/^\d{1,3}\.\d{1,3}\.\d{1,3}$/.test(version))
    throw new Error(`The version in package.json is ${version}, but must be three numbers of up to 999`);
  return version.split('.').reduce((number, part) => number * 1000 + Number(part), 0);
}

const { name, slug, android } = expo;

const MICROPHONE = `${name} listens while you search by voice.`;
const CAMERA = `${name} takes your profile picture with the camera.`;
const PHOTOS = `${name} shows your photos so that you can choose a profile picture.`;
const SAVED_PHOTOS = `${name} adds a picture to your photos when you choose to save it.`;
const TVS = `${name} looks for TVs in your network that can play what you watch.`;
const TRACKING = `${name} uses this to show you recommendations and ads that suit you.`;

/** A phone says whether it has an app only if that app is named here. Android knows it by its package, iOS by its scheme. */
const PARTNER_APPS = {
  android: ['com.graymatrix.did', 'com.sonyliv', 'com.suntv.sunnxt'],
  ios: ['zee5', 'sonyliv', 'sunnxt'],
};
/** Offered by the checkout sheet, which brings its own list for Android. */
const PAYMENT_APPS = ['tez', 'phonepe', 'paytmmp'];

/** Built into the phone projects under the names that styles use, so that no start waits for them. */
const FACES = [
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

/** Adds to `app.json` what the SDKs behind src/platform want to find in the phone projects. */
export default function appConfig({ config }: ConfigContext): ExpoConfig {
  // Every build reads this configuration, whoever starts it.
  const missing = missingPatches();
  if (missing.length) throw new Error(`Run "npm run postinstall" first. Packages lack ${missing.join(', ')}`);
  const wrong = wrongSettings();
  if (wrong.length) throw new Error(`Settings to put right in .env.local:\n${wrong.join('\n')}`);

  const webSite = new URL(setting('EXPO_PUBLIC_WEB_SITE_ROOT')).host;
  return {
    ...config,
    name,
    slug,
    android: {
      ...config.android,
      versionCode: buildNumber(),
      googleServicesFile: setting('FIREBASE_ANDROID_FILE'),
      permissions: [
        'ACCESS_NETWORK_STATE', // to say that there is no connection, and how good a video may be
        'CAMERA', // profile picture
        'POST_NOTIFICATIONS',
        'READ_SMS', // codes of the sign-in
        'RECORD_AUDIO', // search by voice
        'VIBRATE', // messages on Android 7
        'WRITE_EXTERNAL_STORAGE', // profile picture, up to Android 10
        'com.google.android.gms.permission.AD_ID', // ads, and where an installation came from
      ],
      // SDKs and the project template ask for more than the app uses of them.
      blockedPermissions: ['ACCESS_WIFI_STATE', 'READ_EXTERNAL_STORAGE', 'SYSTEM_ALERT_WINDOW'],
      intentFilters: [
        {
          action: 'VIEW',
          autoVerify: true,
          category: ['BROWSABLE', 'DEFAULT'],
          data: [{ scheme: 'https', host: webSite }],
        },
      ],
    },
    ios: {
      bundleIdentifier: android.package,
      ...config.ios,
      buildNumber: String(buildNumber()),
      googleServicesFile: setting('FIREBASE_IOS_FILE'),
      usesAppleSignIn: true,
      associatedDomains: [`applinks:${webSite}`],
      entitlements: { 'aps-environment': 'production' },
      // The other SDKs that track have manifests of their own. iOS keeps this address closed until the person agrees.
      privacyManifests: {
        NSPrivacyTracking: true,
        NSPrivacyTrackingDomains: ['app-analytics-services-att.com'],
      },
      infoPlist: {
        NSLocalNetworkUsageDescription: TVS,
        NSPhotoLibraryUsageDescription: PHOTOS,
        // The share sheet offers to save the picture that comes with a message.
        NSPhotoLibraryAddUsageDescription: SAVED_PHOTOS,
        // The app switches it on when the person has agreed.
        FIREBASE_ANALYTICS_COLLECTION_ENABLED: false,
        UIBackgroundModes: ['remote-notification'],
        // The player turns the screen, which iOS only allows to directions named here.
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
            // Built with Xcode 27, an app without scenes is ended at its launch.
            enableSceneSupport: true,
            // Firebase's iOS pods only build as static frameworks.
            useFrameworks: 'static',
            // Their public headers import React's, which those of a framework may not.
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
      // A release build of so many modules needs more memory than the project is generated with.
      ['./phone/withGradleSettings', { 'org.gradle.jvmargs': '-Xmx4096m -XX:MaxMetaspaceSize=1024m' }],
      '@react-native-firebase/app',
      ['./phone/withPushes', { icon: './src/assets/launcher/notification-icon.png' }],
      [
        'react-native-google-mobile-ads',
        {
          androidAppId: setting('ADS_ANDROID_APP_ID'),
          iosAppId: setting('ADS_IOS_APP_ID'),
          // Measures nothing before the first ad, which waits for the person's answer about tracking.
          delayAppMeasurementInit: true,
          // Apple credits these with the installations that their ads bring.
          skAdNetworkItems: adNetworks.map((id) => `${id}.skadnetwork`),
        },
      ],
      [
        'react-native-fbsdk-next',
        {
          appID: setting('FACEBOOK_APP_ID'),
          clientToken: setting('FACEBOOK_CLIENT_TOKEN'),
          displayName: name,
          isAutoInitEnabled: true,
          scheme: `fb${setting('FACEBOOK_APP_ID')}`,
          iosUserTrackingPermission: TRACKING,
        },
      ],
      ['@react-native-google-signin/google-signin', { iosUrlScheme: setting('GOOGLE_IOS_URL_SCHEME') }],
      [
        'expo-font',
        {
          // An iPhone reads the names in the files, which are the same.
          ios: { fonts: FACES.map(({ path }) => path) },
          android: {
            fonts: FACES.map(({ fontFamily, path, weight }) => ({
              fontFamily,
              fontDefinitions: [{ path, weight }],
            })),
          },
        },
      ],
      'expo-apple-authentication',
      // The pages are drawn from left to right, whatever the phone's language.
      ['expo-localization', { supportsRTL: false }],
      [
        'react-native-google-cast',
        {
          receiverAppId: setting('CAST_RECEIVER_APP_ID'),
          // Otherwise every build takes the newest one, whether it fits or not.
          androidPlayServicesCastFrameworkVersion: '22.1.0',
          // What the phone's own notification of a cast video opens.
          expandedController: true,
          // An iPhone asks about the local network as soon as this starts, so only the player starts it.
          iosDisableDiscoveryAutostart: true,
          iosStartDiscoveryAfterFirstTapOnCastButton: false,
        },
      ],
      'react-native-appsflyer',
      [
        './phone/withMoEngage',
        {
          workspaceId: setting('EXPO_PUBLIC_MOENGAGE_APP_ID'),
          dataCenter: Number(setting('MOENGAGE_DATA_CENTER')),
        },
      ],
      ['expo-tracking-transparency', { userTrackingPermission: TRACKING }],
      [
        'expo-speech-recognition',
        { microphonePermission: MICROPHONE, speechRecognitionPermission: MICROPHONE },
      ],
      [
        'expo-camera',
        { cameraPermission: CAMERA, microphonePermission: MICROPHONE, barcodeScannerEnabled: false },
      ],
      ['react-native-share', { android: PARTNER_APPS.android, ios: [...PARTNER_APPS.ios, ...PAYMENT_APPS] }],
      ['expo-screen-orientation', { initialOrientation: 'PORTRAIT' }],
      './phone/withFreshLinks',
      ['./phone/withDeviceData', { megabytes: 100 }],
      ['expo-secure-store', { faceIDPermission: false, configureAndroidBackup: false }],
    ],
  };
}
