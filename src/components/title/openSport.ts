import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getClearMatch, getSportsDetailClear } from '@/store/actions/titles';
import { store } from '@/store/store';
import type { AppNavigation } from '@/utils/appNavigation';
import { sportClickParams } from '@/utils/title/titleEvents';

/** `place` is the path of the list, page or message that leads to the tournament or match. */
export const reportSport = (sport: TitleRecord, place: string) =>
  analyticsTracker.track('sports_click', {
    ...sportClickParams(sport),
    eventValue: '',
    previous_page_data: place,
  });

/** Opens the page of a tournament or match, without what it showed last time. */
export function openSport(navigation: Pick<AppNavigation, 'push'>, sport: TitleRecord): void {
  const isTournament = !sport.tournament?._id && !sport.tournament_name;
  store.dispatch(isTournament ? getSportsDetailClear() : getClearMatch());
  navigation.push(isTournament ? 'SportsDetail' : 'MatchDetailScreen', {
    strimzo_id: sport.strimzo_id,
    item: sport,
  });
}
