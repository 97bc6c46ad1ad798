import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import type { AppNavigation } from '@/utils/appNavigation';
import { getSportClickParams } from '@/utils/title/titleEvents';
import { isTournament } from '@/utils/title/titleFacts';

/** `previousPage` is the path of the list, page or message that led to the tournament or match. */
export const reportSportsRecordOpened = (record: TitleRecord, previousPage: string) =>
  analyticsTracker.track('sports_click', {
    ...getSportClickParams(record),
    eventValue: '',
    previous_page_data: previousPage,
  });

export const openSportsRecord = (navigation: Pick<AppNavigation, 'push'>, record: TitleRecord): void =>
  navigation.push(isTournament(record) ? 'SportsDetail' : 'MatchDetailScreen', {
    strimzo_id: record.strimzo_id,
    item: record,
  });
