const DESIGN_WIDTH = 375;
const DESIGN_HEIGHT = 812;

export type Phone = {
  width: number;
  height: number;
  platform: 'android' | 'ios';
  /** An iPad or an Apple TV. */
  isIPadOrTV: boolean;
  /** As reported by Android. iOS doesn't report it. */
  systemStatusBarHeight: number;
};

/** All sizes are designed for a 375 × 812 screen. This scales them to the actual phone. */
export function createScale({ platform, isIPadOrTV, systemStatusBarHeight, ...window }: Phone) {
  // The shorter side is the width, because an iPhone that starts in landscape rotates to portrait a moment later.
  const width = Math.min(window.width, window.height);
  const height = Math.max(window.width, window.height);
  const horizontalScale = (size: number) => (width / DESIGN_WIDTH) * size;
  const verticalScale = (size: number) => (height / DESIGN_HEIGHT) * size;
  /**
   * Use this for nearly all sizes, including text. By default, a size changes only half as much as the screen's width.
   * A `factor` of 0 keeps the size, and 1 scales it fully.
   */
  const moderateScale = (size: number, factor = 0.5) => size + (horizontalScale(size) - size) * factor;
  /** Whether the screen is small. */
  const lowerDevice = () => height < 737 || width < 366;
  /** Whether this is an iPhone with a notch. */
  const isIPhoneX = () => platform === 'ios' && !isIPadOrTV && height >= DESIGN_HEIGHT;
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

/** Returns the usable part of the window, shorter side first. On Android, the window includes the status bar. */
export function getLayout({ width, height, platform, systemStatusBarHeight }: Phone) {
  const usableHeight = platform === 'android' && height > 0 ? height - systemStatusBarHeight : height;
  return { SCREEN_WIDTH: Math.min(width, usableHeight), SCREEN_HEIGHT: Math.max(width, usableHeight) };
}
