import { platformName } from '@/platform/platformName';
import { moderateScale } from '@/theme/scale';
import { getRowType } from './rowTypes';

/** Fits a two-line name, the type and services, and the tag for new episodes. */
const CAPTION_HEIGHT = 83;
/** For wide posters. Fits a one-line name. */
const WIDE_CAPTION_HEIGHT = 66;

type CardLayout = {
  width: number;
  marginLeft: number;
  marginRight: number;
  poster: { width: number; height: number; borderRadius: number };
};

/** The size of a title's card in the design. Home overrides the card's width and margins. */
function getCardLayout(section: string, routeName: string): CardLayout {
  const isOnHome = routeName === 'HomeScreen';
  const margins = isOnHome ? { marginLeft: -5, marginRight: 12 } : { marginLeft: 2, marginRight: 2 };
  const borderRadius = isOnHome ? 4 : 10;

  if (getRowType(section).isWide) {
    const width = platformName() === 'ios' ? 158 : 168;
    return { width, marginLeft: -7, marginRight: 0, poster: { width, height: 95, borderRadius: 4 } };
  }
  if (section === 'watchlist')
    return { width: 88, ...margins, poster: { width: 88, height: 130, borderRadius } };
  if (section === 'showPopUp')
    return { width: 87, ...margins, poster: { width: 87, height: 50, borderRadius: 5 } };
  if (isOnHome) return { width: 87, ...margins, poster: { width: 102, height: 153, borderRadius } };
  return { width: 132, ...margins, poster: { width: 132, height: 195, borderRadius } };
}

/** The size of a title's card on this phone. */
export function getScaledCardLayout(section = '', routeName = ''): CardLayout {
  const { poster, ...cardLayout } = getCardLayout(section, routeName);
  const scaleSizes = <Sizes extends Record<string, number>>(sizes: Sizes) =>
    Object.fromEntries(Object.entries(sizes).map(([key, size]) => [key, moderateScale(size)])) as Sizes;
  return { ...scaleSizes(cardLayout), poster: scaleSizes(poster) };
}

/** The minimum height of a title row on Home, and its placeholder's height, so that nothing shifts after loading. */
export const getTitleRowMinHeight = (section: string): number =>
  moderateScale(
    getCardLayout(section, 'HomeScreen').poster.height +
      (getRowType(section).isWide ? WIDE_CAPTION_HEIGHT : CAPTION_HEIGHT),
  );
