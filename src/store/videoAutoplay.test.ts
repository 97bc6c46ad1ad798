import { expect, test } from 'vitest';
import { VIDEO_AUTOPLAY } from '@/constants/videoAutoplay';
import { initialVideoSettings } from './shared/initialVideoSettings';
import { autoplayAllowed, autoplaySetting } from './videoAutoplay';

const { WIFI_ONLY, WIFI_AND_4G_3G } = VIDEO_AUTOPLAY;

test.each([
  [WIFI_ONLY, 'wifi', true],
  [WIFI_ONLY, 'cellular', false],
  [WIFI_AND_4G_3G, 'wifi', true],
  [WIFI_AND_4G_3G, 'cellular', true],
  [WIFI_AND_4G_3G, 'none', false],
  ['', 'wifi', false],
] as const)('with the setting "%s" on %s, allows autoplay: %s', (setting, network, expected) =>
  expect(autoplayAllowed(setting, network)).toBe(expected),
);

test('disables autoplay without a selected option or section', () => {
  expect(autoplaySetting(initialVideoSettings, 'Trailers')).toBe(WIFI_ONLY);
  const [trailers] = initialVideoSettings.data;
  const noneChosen = { data: [{ ...trailers, data: trailers.data.map((o) => ({ ...o, selected: false })) }] };
  expect(autoplaySetting(noneChosen, 'Trailers')).toBe('');
  expect(autoplaySetting(noneChosen, 'Next Video')).toBe('');
});
