import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';

/**
 * Whether a list leaves out the title because the user has hidden or disliked it. The watchlist includes disliked
 * titles, because users can add a title after disliking it.
 */
export const isExcludedFromList = (
  { hidden, disliked }: Pick<TitleRecord, 'hidden' | 'disliked'>,
  pageName: string,
): boolean => !!hidden || (!!disliked && pageName !== SCREENS.WATCHLIST);
