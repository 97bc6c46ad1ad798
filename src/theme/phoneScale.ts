const DESIGN_WIDTH = 375;
const DESIGN_HEIGHT = 812;

export type Phone = {
  width: number;
  height: number;
  platform: 'android' | 'ios';
  /** An iPad or an Apple TV. */
  isLargeDevice: boolean;
  /** What Android says; iOS does not tell. */
  systemStatusBarHeight: number;
};

/** Every size of the app is drawn for a 375 × 812 screen; this fits it to the phone at hand. */
export function scaleFor({ platform, isLargeDevice, systemStatusBarHeight, ...window }: Phone) {
  // An iPhone that is held sideways at the start turns upright a moment later.
  const width = Math.min(window.width, window.height);
  const height = Math.max(window.width, window.height);
  const horizontalScale = (size: number) => (width / DESIGN_WIDTH) * size;
  const verticalScale = (size: number) => (height / DESIGN_HEIGHT) * size;
  const moderateScale = (size: number, factor = 0.5) => size + (horizontalScale(size) - size) * factor;
  const lowerDevice = () => height < 737 || width < 366;
  const isIPhoneX = () => platform === 'ios' && !isLargeDevice && height >= DESIGN_HEIGHT;
  const iosStatusBarHeight = isIPhoneX() ? 44 : 20;

  return {
    horizontalScale,
    verticalScale,
    moderateScale,
    lowerDevice,
    isIPhoneX,
    statusBarHeight: platform === 'ios' ? iosStatusBarHeight : systemStatusBarHeight,
    screenWidth: width,
    screenHeight: height,
  };
}

/** The part of the window that is ours: Android counts its status bar as window. */
export function layoutFor({ width, height, platform, systemStatusBarHeight }: Phone) {
  const usableHeight = platform === 'android' && height > 0 ? height - systemStatusBarHeight : height;
  return { SCREEN_WIDTH: Math.min(width, usableHeight), SCREEN_HEIGHT: Math.max(width, usableHeight) };
}
