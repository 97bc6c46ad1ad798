import { expect, test } from 'vitest';
import { VIDEO_AUTOPLAY } from '@/constants/videoAutoplay';
import { initialVideoSettings } from './shared/initialVideoSettings';
import { isAutoplayAllowed, getAutoplaySetting } from './videoAutoplay';

const { WIFI_ONLY, WIFI_AND_4G_3G } = VIDEO_AUTOPLAY;

test.each([
  [WIFI_ONLY, 'wifi', true],
  [WIFI_ONLY, 'cellular', false],
  [WIFI_AND_4G_3G, 'wifi', true],
  [WIFI_AND_4G_3G, 'cellular', true],
  [WIFI_AND_4G_3G, 'none', false],
  ['', 'wifi', false],
] as const)(
  'autoplays videos only on the selected connections: setting "%s", connection "%s" (autoplays: %s)',
  (setting, network, expected) => expect(isAutoplayAllowed(setting, network)).toBe(expected),
);

test('disables autoplay if no option is selected or the section is missing', () => {
  expect(getAutoplaySetting(initialVideoSettings, 'Trailers')).toBe(WIFI_ONLY);
  const [trailers] = initialVideoSettings.data;
  const settings = {
    data: [{ ...trailers, data: trailers.data.map((option) => ({ ...option, selected: false })) }],
  };
  expect(getAutoplaySetting(settings, 'Trailers')).toBe('');
  expect(getAutoplaySetting(settings, 'Next Video')).toBe('');
});
