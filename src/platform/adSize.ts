const SIZES: Record<string, [width: number, height: number]> = {
  banner: [320, 50],
  largebanner: [320, 100],
  mediumrectangle: [300, 250],
  fullbanner: [468, 60],
  leaderboard: [728, 90],
};

/**
 * Returns the width and height of an ad. "mediumRectangle", "MEDIUM_RECTANGLE" and "300x250" are the same size. Unknown
 * names are treated as "banner".
 */
export function getAdDimensions(size: string): [width: number, height: number] {
  const match = size.match(/^\s*(\d+)\s*x\s*(\d+)\s*$/i);
  if (match) return [Number(match[1]), Number(match[2])];
  return SIZES[size.replaceAll('_', '').toLowerCase()] ?? SIZES.banner;
}
