import { useCallback } from 'react';
import { countTitleClick } from '@/account/engagementCounter';
import { openSportsRecord, reportSportsRecordOpened } from '@/components/title/openSportsRecord';
import { useAppNavigation, type AppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { isFreeOnYouTube } from '@/utils/title/watchOptions';
import { reportServiceCardClick, reportTitleClick } from './cardEvents';
import type { CardRecord } from './widgetCards';

type CardList = {
  /** Returns the path of the list, as reported in analytics events. */
  getListPath: (heading: string) => string;
  /** Returns extra parameters for the title's page. */
  getExtraParams?: (title: CardRecord, heading: string) => object;
  /** The server counts the clicks on titles in this list. */
  shouldCountTitleClicks?: boolean;
  /** All cards are for matches or tournaments, whatever their `content_type`. */
  hasOnlySports?: boolean;
};

/** The lists that contain cards, by name. If a card opens a title, the title's page gets this name as `source`. */
const LISTS = {
  SubscriptionScreen: {
    getListPath: (heading) => `/premium/${heading.trim()}`,
    getExtraParams: (_title, sectionTitle) => ({ sectionTitle }),
    shouldCountTitleClicks: true,
  },
  ChannelPartnerDetails: { getListPath: (heading) => `/provider/${heading}` },
  SubscriptionSeeAll: {
    getListPath: (heading) => `/premium/${heading.trim()}/seeall`,
    getExtraParams: (title, sectionTitle) => ({
      sectionTitle,
      showOnlyMovieButton: isFreeOnYouTube(title),
      showMovieAndTrailerButton: isFreeOnYouTube(title) && !!title.videos_trailers?.length,
    }),
  },
  ChannelPartnerSeeAll: { getListPath: (heading) => `/provider/${heading}/seeall` },
  SportsSeeAll: { getListPath: (heading) => `/sportsdetails/${heading.trim()}/seeall`, hasOnlySports: true },
} satisfies Record<string, CardList>;

type CardSource = keyof typeof LISTS;

/** A list can contain both titles and partner services, but only titles have these fields. */
const isService = (record: CardRecord) => !record.where_to_watch && !record.content_type;

function openCard(navigation: AppNavigation, record: CardRecord, source: CardSource, heading: string): void {
  // Ignore a second tap while the page is already opening.
  if (!navigation.isFocused()) return;
  const { getListPath, getExtraParams, shouldCountTitleClicks, hasOnlySports }: CardList = LISTS[source];
  if (hasOnlySports || record.content_type === 'sport') {
    reportSportsRecordOpened(record, getListPath(heading));
    return openSportsRecord(navigation, record);
  }
  if (isService(record)) {
    reportServiceCardClick(record, heading);
    return navigation.push('ChannelPartnerDetails', { partnerDetails: record });
  }
  if (shouldCountTitleClicks) countTitleClick(record);
  reportTitleClick(record, {
    pageName: source === 'SubscriptionScreen' ? 'Premium' : source,
    heading,
    listPath: getListPath(heading),
  });
  navigation.push('MovieDetail', {
    ...getTitleDetailParams(record, source),
    showMovieAndTrailerButton: false,
    showOnlyMovieButton: false,
    keywordSearched: '',
    ...getExtraParams?.(record, heading),
  });
}

/** Returns the press handler for the list's cards. It reports the click and opens the title, match or service. */
export function useCardPress(source: CardSource, heading = ''): (record: CardRecord) => void {
  const navigation = useAppNavigation();
  return useCallback(
    (record) => openCard(navigation, record, source, heading),
    [navigation, source, heading],
  );
}
