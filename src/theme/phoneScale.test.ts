import { expect, test } from 'vitest';
import { getLayout, createScale, type Phone } from './phoneScale';

const createPhone = (width: number, height: number, overrides: Partial<Phone> = {}): Phone => ({
  width,
  height,
  platform: 'android',
  isIPadOrTV: false,
  systemStatusBarHeight: 24,
  ...overrides,
});
const ios = { platform: 'ios', systemStatusBarHeight: 0 } as const;

test.each([
  { width: 375, height: 812, size: 20, moderate: 20, horizontal: 20 },
  { width: 414, height: 812, size: 20, moderate: 21.04, horizontal: 22.08 },
  { width: 360, height: 812, size: 16, moderate: 15.68, horizontal: 15.36 },
  { width: 812, height: 375, size: 20, moderate: 20, horizontal: 20 },
])(
  '`moderateScale` and `horizontalScale` scale sizes to a window of $width × $height',
  ({ width, height, size, moderate, horizontal }) => {
    const { moderateScale, horizontalScale } = createScale(createPhone(width, height));
    expect(moderateScale(size)).toBeCloseTo(moderate);
    expect(horizontalScale(size)).toBeCloseTo(horizontal);
  },
);

test.each([
  [375, 736, 'is small', true],
  [366, 737, 'is not small', false],
  [365, 900, 'is small', true],
])('a window of %i × %i %s', (width, height, _size, isSmall) =>
  expect(createScale(createPhone(width, height)).lowerDevice()).toBe(isSmall),
);

test.each([
  ['an Android phone', 'no notch', 24, createPhone(412, 915)],
  ['an iPhone X', 'a notch', 44, createPhone(375, 812, ios)],
  ['an iPhone X in landscape', 'a notch', 44, createPhone(812, 375, ios)],
  ['an iPhone with a home button', 'no notch', 20, createPhone(375, 667, ios)],
  ['an iPad', 'no notch', 20, createPhone(820, 1180, { ...ios, isIPadOrTV: true })],
])('%s has %s and a status bar of %i points', (_device, notch, statusBarHeight, phone) => {
  const scale = createScale(phone);
  expect([scale.isIPhoneX(), scale.statusBarHeight]).toEqual([notch === 'a notch', statusBarHeight]);
});

test.each([
  ['an Android phone in portrait', 360, 776, createPhone(360, 800)],
  ['an Android phone in landscape', 336, 800, createPhone(800, 360)],
  ['an iPhone', 375, 812, createPhone(375, 812, ios)],
  ['an Android phone that reports no height yet', 0, 360, createPhone(360, 0)],
])('the usable screen of %s measures %i × %i', (_device, width, height, phone) =>
  expect(getLayout(phone)).toEqual({ SCREEN_WIDTH: width, SCREEN_HEIGHT: height }),
);
