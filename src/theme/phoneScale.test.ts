import { describe, expect, test } from 'vitest';
import { layoutFor, scaleFor, type Phone } from './phoneScale';

const phone = (width: number, height: number, rest: Partial<Phone> = {}): Phone => ({
  width,
  height,
  platform: 'android',
  isLargeDevice: false,
  systemStatusBarHeight: 24,
  ...rest,
});
const ios = { platform: 'ios', systemStatusBarHeight: 0 } as const;

describe('sizes', () => {
  test.each([
    [375, 812, 20, 20, 20],
    [414, 812, 20, 21.04, 22.08],
    [360, 812, 16, 15.68, 15.36],
    [812, 375, 20, 20, 20],
  ])(
    'on a window of %i × %i, %i becomes %f, or %f at full scale',
    (width, height, size, moderate, horizontal) => {
      const { moderateScale, horizontalScale } = scaleFor(phone(width, height));
      expect(moderateScale(size)).toBeCloseTo(moderate);
      expect(horizontalScale(size)).toBeCloseTo(horizontal);
    },
  );
});

test.each([
  [375, 736, true],
  [366, 737, false],
  [365, 900, true],
])('a window of %i × %i is small: %s', (width, height, small) =>
  expect(scaleFor(phone(width, height)).lowerDevice()).toBe(small),
);

test.each([
  ['Android phone', phone(412, 915), false, 24],
  ['iPhone with a notch', phone(375, 812, ios), true, 44],
  ['the same, turned', phone(812, 375, ios), true, 44],
  ['iPhone with a home button', phone(375, 667, ios), false, 20],
  ['iPad', phone(820, 1180, { ...ios, isLargeDevice: true }), false, 20],
])('status bar of an %s', (_device, thisPhone, tall, statusBarHeight) => {
  const scale = scaleFor(thisPhone);
  expect([scale.isIPhoneX(), scale.statusBarHeight]).toEqual([tall, statusBarHeight]);
});

test.each([
  ['upright Android', phone(360, 800), 360, 776],
  ['turned Android', phone(800, 360), 336, 800],
  ['iOS', phone(375, 812, ios), 375, 812],
  ['Android that reports no height yet', phone(360, 0), 0, 360],
])('usable screen on %s', (_device, thisPhone, width, height) =>
  expect(layoutFor(thisPhone)).toEqual({ SCREEN_WIDTH: width, SCREEN_HEIGHT: height }),
);
