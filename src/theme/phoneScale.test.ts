import { expect, test } from 'vitest';
import { getLayout, createScale, type Phone } from './phoneScale';

const createPhone = (width: number, height: number, overrides: Partial<Phone> = {}): Phone => ({
  width,
  height,
  platform: 'android',
  isLargeDevice: false,
  systemStatusBarHeight: 24,
  ...overrides,
});
const ios = { platform: 'ios', systemStatusBarHeight: 0 } as const;

test.each([
  [375, 812, 20, 20, 20],
  [414, 812, 20, 21.04, 22.08],
  [360, 812, 16, 15.68, 15.36],
  [812, 375, 20, 20, 20],
])(
  'scales for a window of %i × %i: %i becomes %f, or %f at full scale',
  (width, height, size, moderate, horizontal) => {
    const { moderateScale, horizontalScale } = createScale(createPhone(width, height));
    expect(moderateScale(size)).toBeCloseTo(moderate);
    expect(horizontalScale(size)).toBeCloseTo(horizontal);
  },
);

test.each([
  [375, 736, true],
  [366, 737, false],
  [365, 900, true],
])('checks whether a window of %i × %i is small: %s', (width, height, isSmall) =>
  expect(createScale(createPhone(width, height)).lowerDevice()).toBe(isSmall),
);

test.each([
  ['an Android phone', createPhone(412, 915), false, 24],
  ['an iPhone with a notch', createPhone(375, 812, ios), true, 44],
  ['an iPhone with a notch, in landscape', createPhone(812, 375, ios), true, 44],
  ['an iPhone with a home button', createPhone(375, 667, ios), false, 20],
  ['an iPad', createPhone(820, 1180, { ...ios, isLargeDevice: true }), false, 20],
])('detects the status bar of %s: height $3, notch $2', (_device, phone, hasNotch, statusBarHeight) => {
  const scale = createScale(phone);
  expect([scale.isIPhoneX(), scale.statusBarHeight]).toEqual([hasNotch, statusBarHeight]);
});

test.each([
  ['an Android phone in portrait', createPhone(360, 800), 360, 776],
  ['an Android phone in landscape', createPhone(800, 360), 336, 800],
  ['an iPhone', createPhone(375, 812, ios), 375, 812],
  ['an Android phone that reports no height yet', createPhone(360, 0), 0, 360],
])('returns the usable screen size of %s: $2 × $3', (_device, phone, width, height) =>
  expect(getLayout(phone)).toEqual({ SCREEN_WIDTH: width, SCREEN_HEIGHT: height }),
);
