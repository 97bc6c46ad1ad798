import { beforeEach, expect, test, vi } from 'vitest';
import type { PlatformName } from './platformName';
import * as trackingConsent from './analytics/trackingConsent.native';
import { requestCameraPermission, requestMicrophonePermission } from './permissions.native';
import { getPushToken, requestPushPermission } from './pushMessaging.native';

const phone = vi.hoisted(() => ({ platform: 'android' as PlatformName, Version: 34 as number | string }));
vi.mock('./platformName', () => ({ platformName: () => phone.platform }));

const android = vi.hoisted(() => ({ request: vi.fn() }));
vi.mock('react-native', () => ({
  Platform: phone,
  PermissionsAndroid: {
    PERMISSIONS: { CAMERA: 'camera', RECORD_AUDIO: 'microphone', POST_NOTIFICATIONS: 'notifications' },
    RESULTS: { GRANTED: 'granted', DENIED: 'denied', NEVER_ASK_AGAIN: 'never_ask_again' },
    request: android.request,
  },
}));
const ios = vi.hoisted(() => ({ camera: vi.fn(), speech: vi.fn(), push: vi.fn(), tracking: vi.fn() }));
vi.mock('expo-tracking-transparency', () => ({
  getTrackingPermissionsAsync: ios.tracking,
  requestTrackingPermissionsAsync: ios.tracking,
}));
vi.mock('expo-camera', () => ({ Camera: { requestCameraPermissionsAsync: ios.camera } }));
vi.mock('expo-speech-recognition', () => ({
  ExpoSpeechRecognitionModule: { requestPermissionsAsync: ios.speech },
}));
vi.mock('@react-native-firebase/messaging', () => ({
  AuthorizationStatus: { NOT_DETERMINED: -1, DENIED: 0, AUTHORIZED: 1, PROVISIONAL: 2 },
  getMessaging: () => ({}),
  requestPermission: ios.push,
  getToken: async () => 'firebase-token',
  getAPNSToken: async () => null,
}));
const moEngage = vi.hoisted(() => ({ pushPermissionResponseAndroid: vi.fn() }));
vi.mock('react-native-moengage', () => ({ default: moEngage }));

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(phone, { platform: 'android', Version: 34 });
});

test('sends Android one permission request at a time, even if one fails', async () => {
  let rejectRequest = (_reason: Error) => {};
  android.request.mockReturnValueOnce(new Promise((_resolve, reject) => (rejectRequest = reject)));
  android.request.mockResolvedValueOnce('never_ask_again').mockResolvedValueOnce('granted');
  const results = Promise.all([
    requestCameraPermission(),
    requestMicrophonePermission(),
    requestPushPermission(),
  ]);
  await new Promise((resolve) => setTimeout(resolve));
  expect(android.request.mock.calls.map(([permission]) => permission)).toEqual(['camera']);

  rejectRequest(new Error('The activity is gone'));
  expect(await results).toEqual(['denied', 'denied', true]);
  expect(moEngage.pushPermissionResponseAndroid).toHaveBeenCalledWith(true);
});

test("doesn't need permission to show notifications before Android 13", async () => {
  phone.Version = 32;
  expect(await requestPushPermission()).toBe(true);
  expect(android.request).not.toHaveBeenCalled();
});

test("requests permissions with the iPhone's own prompts", async () => {
  phone.platform = 'ios';
  ios.camera.mockResolvedValueOnce({ granted: true });
  ios.speech.mockResolvedValueOnce({ granted: false, restricted: true });
  expect([await requestCameraPermission(), await requestMicrophonePermission()]).toEqual([
    'granted',
    'denied',
  ]);

  ios.push.mockResolvedValueOnce(2).mockResolvedValueOnce(0);
  expect([await requestPushPermission(), await requestPushPermission()]).toEqual([true, false]);
});

test("uses Firebase's push token on Android, but not on iPhones", async () => {
  expect(await getPushToken()).toBe('firebase-token');
  phone.platform = 'ios';
  expect(await getPushToken()).toBe('');
});

test.each([
  ['ios', 'granted', 'authorized'],
  ['ios', 'denied', 'denied'],
  ['ios', 'undetermined', 'not-determined'],
  ['android', 'granted', 'unavailable'],
] as const)('on %s, reports the tracking permission "%s" as "%s"', async (platform, status, consent) => {
  phone.platform = platform;
  ios.tracking.mockResolvedValue({ status });
  expect([
    await trackingConsent.getTrackingConsent(),
    await trackingConsent.requestTrackingConsent(),
  ]).toEqual([consent, consent]);
});
