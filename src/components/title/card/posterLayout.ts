import { platformName } from '@/platform/platformName';
import { moderateScale } from '@/theme/scale';
import { rowSection } from './rowSections';

/** Fits a two-line name, the facts and the tag for new episodes. */
const CAPTION = 83;
/** Fits a one-line name, as below wide posters. */
const WIDE_CAPTION = 66;

type PosterLayout = {
  width: number;
  marginLeft: number;
  marginRight: number;
  poster: { width: number; height: number; borderRadius: number };
};

/** The size of a title's card, in unscaled design points. */
function posterLayout(section: string, routeName: string): PosterLayout {
  const onHome = routeName === 'HomeScreen';
  const margins = onHome ? { marginLeft: -5, marginRight: 12 } : { marginLeft: 2, marginRight: 2 };
  const borderRadius = onHome ? 4 : 10;

  if (rowSection(section).isWide) {
    const width = platformName() === 'ios' ? 158 : 168;
    return { width, marginLeft: -7, marginRight: 0, poster: { width, height: 95, borderRadius: 4 } };
  }
  if (section === 'watchlist')
    return { width: 88, ...margins, poster: { width: 88, height: 130, borderRadius } };
  if (section === 'showPopUp')
    return { width: 87, ...margins, poster: { width: 87, height: 50, borderRadius: 5 } };
  if (onHome) return { width: 87, ...margins, poster: { width: 102, height: 153, borderRadius } };
  return { width: 132, ...margins, poster: { width: 132, height: 195, borderRadius } };
}

/** The same, scaled for this phone. */
export function scaledPosterLayout(section: string, routeName: string): PosterLayout {
  const { poster, ...box } = posterLayout(section, routeName);
  const scaled = <Sizes extends Record<string, number>>(sizes: Sizes) =>
    Object.fromEntries(Object.entries(sizes).map(([key, size]) => [key, moderateScale(size)])) as Sizes;
  return { ...scaled(box), poster: scaled(poster) };
}

/** The height of a title row on Home. It doesn't depend on the captions, so nothing shifts when the row fills. */
export const titleRowHeight = (section: string): number =>
  moderateScale(
    posterLayout(section, 'HomeScreen').poster.height + (rowSection(section).isWide ? WIDE_CAPTION : CAPTION),
  );
