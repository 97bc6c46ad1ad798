import { platformName } from '@/platform/platformName';
import { moderateScale } from '@/theme/scale';
import { rowSection } from './rowSections';

/** Two lines of a name, the facts and the sign for new episodes find room below a poster. */
const CAPTION = 83;
/** Wide posters have names of one line. */
const WIDE_CAPTION = 66;

type PosterLayout = {
  width: number;
  marginLeft: number;
  marginRight: number;
  poster: { width: number; height: number; borderRadius: number };
};

/** The size of a title's card, in points of the design. */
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

/** The same sizes on this phone. */
export function scaledPosterLayout(section: string, routeName: string): PosterLayout {
  const { poster, ...box } = posterLayout(section, routeName);
  const scaled = <Sizes extends Record<string, number>>(sizes: Sizes) =>
    Object.fromEntries(Object.entries(sizes).map(([key, size]) => [key, moderateScale(size)])) as Sizes;
  return { ...scaled(box), poster: scaled(poster) };
}

/** The room of a row on Home. All are equally high, whatever stands below their posters, so none moves when it fills. */
export const titleRowHeight = (section: string): number =>
  moderateScale(
    posterLayout(section, 'HomeScreen').poster.height + (rowSection(section).isWide ? WIDE_CAPTION : CAPTION),
  );
