import type { ReactNode } from 'react';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { FOR_YOU_AD_UNITS, FOR_YOU_PROMO_CARDS } from './feedAdsAndPromos';

type AdEntry = (typeof FOR_YOU_AD_UNITS)[number] & { isAdd: true };
type PromoEntry = (typeof FOR_YOU_PROMO_CARDS)[number] & { isSign: true; hidden?: boolean };
/** A heading between titles, such as the week in the calendar. */
export type HeadingEntry = { heading: ReactNode };
export type FeedEntry = TitleRecord | HeadingEntry | AdEntry | PromoEntry;

/** Extras are ads and promotions. */
const TITLES_PER_EXTRA = 5;
/** For guests, every third extra is a promotion. */
const EXTRAS_PER_PROMO = 3;

// Each ad's entry is created only once and reused wherever the ad repeats, so that its rows don't re-render.
const ADS: AdEntry[] = FOR_YOU_AD_UNITS.map((unit) => ({ ...unit, isAdd: true }));

export const isAd = (entry: FeedEntry): entry is AdEntry => 'isAdd' in entry;
export const isHeading = (entry: FeedEntry): entry is HeadingEntry => 'heading' in entry;
export const isPromo = (entry: FeedEntry): entry is PromoEntry => 'isSign' in entry;

type FeedOptions = { pageName: string; isLogin: boolean; isPremiumUser: boolean };

/** Returns the titles, with ads and promotions between them on For You. Subscribers see no ads. */
export function createFeedEntries(
  titles: readonly (TitleRecord | HeadingEntry)[],
  { pageName, isLogin, isPremiumUser }: FeedOptions,
): FeedEntry[] {
  if (pageName !== SCREENS.FOR_YOU) return [...titles];
  return titles.flatMap((title, index): FeedEntry[] => {
    if ((index + 1) % TITLES_PER_EXTRA) return [title];
    const extraIndex = Math.floor(index / TITLES_PER_EXTRA);
    const isPromoDue = !isLogin && (extraIndex + 1) % EXTRAS_PER_PROMO === 0;
    if (isPromoDue) return [title, { ...FOR_YOU_PROMO_CARDS[0], isSign: true }];
    return isPremiumUser ? [title] : [title, ADS[extraIndex % ADS.length]];
  });
}
