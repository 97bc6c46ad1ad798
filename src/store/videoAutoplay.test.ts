import { expect, test } from 'vitest';
import { VIDEO_AUTOPLAY } from '@/constants/videoAutoplay';
import { initialVideoSettings } from './shared/initialVideoSettings';
import { isAutoplayAllowed, getAutoplaySetting } from './videoAutoplay';

const { WIFI_ONLY, WIFI_AND_4G_3G } = VIDEO_AUTOPLAY;

test.each([
  ['autoplays videos on Wi-Fi with "Wifi Only"', WIFI_ONLY, 'wifi', true],
  [`doesn't autoplay videos on mobile data with "Wifi Only"`, WIFI_ONLY, 'cellular', false],
  ['autoplays videos on Wi-Fi with "Wifi + 4G/3G"', WIFI_AND_4G_3G, 'wifi', true],
  ['autoplays videos on mobile data with "Wifi + 4G/3G"', WIFI_AND_4G_3G, 'cellular', true],
  ["doesn't autoplay videos without a connection", WIFI_AND_4G_3G, 'none', false],
  ["doesn't autoplay videos if no option is selected", '', 'wifi', false],
] as const)('%s', (_case, setting, connection, expected) =>
  expect(isAutoplayAllowed(setting, connection)).toBe(expected),
);

test('autoplay defaults to "Wifi Only"', () =>
  expect(getAutoplaySetting(initialVideoSettings, 'Trailers')).toBe(WIFI_ONLY));

test.each([
  ['no option is selected', 'Trailers'],
  ['the section is missing', 'Next Video'],
] as const)('returns no autoplay setting if %s', (_case, section) => {
  const [trailers] = initialVideoSettings.data;
  const options = trailers.data.map((option) => ({ ...option, selected: false }));
  expect(getAutoplaySetting({ data: [{ ...trailers, data: options }] }, section)).toBe('');
});
