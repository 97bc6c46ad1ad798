import { useEffect, useLayoutEffect, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { CONTENT_PUBLISHERS_CODE } from '@/constants/publishers';
import type { Pagination } from '@/constants/records';
import { isRecord } from '@/constants/shapes';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { Article } from '@/context-store/types';
import { platformName } from '@/platform/platformName';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { usePageLoad } from '@/components/page/usePageLoad';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { getListiclesNews, getNews } from '@/utils/articles';
import { fetchNextEntries } from '@/utils/pagedLists';
import { createTaskTracker } from '@/utils/taskTracker';
import { getRankedRecords } from '@/utils/getRankedRecords';

type ListKind = 'News' | 'Reviews' | 'Interviews' | 'Listicles';
type FetchedPage = Pagination & { news: (Article | undefined)[] };

export type Publisher = keyof typeof CONTENT_PUBLISHERS_CODE;

const PAGE_SIZE = 10;

async function fetchNewsroomPage(content_type: 'news' | 'review', page: number, publisher?: Publisher) {
  const source = publisher ? CONTENT_PUBLISHERS_CODE[publisher] : '';
  const query = { content_type, source, responseType: 'full', limit: PAGE_SIZE, page };
  return (await corvidApi.getNewsForHome(query)).data?.data;
}

type ListDefinition = {
  heading: string;
  canFilterByPublisher?: boolean;
  fetchPage: (page: number, publisher?: Publisher) => Promise<FetchedPage | undefined>;
};

const LIST_DEFINITIONS: Record<ListKind, ListDefinition> = {
  News: {
    heading: 'The Newsroom',
    canFilterByPublisher: true,
    fetchPage: async (page, publisher) => {
      const response = await fetchNewsroomPage('news', page, publisher);
      return response && { ...response, news: getNews(response.result ?? []) };
    },
  },
  Reviews: {
    heading: 'Reviews',
    canFilterByPublisher: true,
    fetchPage: async (page, publisher) => {
      const response = await fetchNewsroomPage('review', page, publisher);
      return response && { ...response, news: response.result ?? [] };
    },
  },
  Interviews: {
    heading: 'Interviews',
    fetchPage: async (page) => {
      const { data: response } = await corvidApi.getSectionData({
        module_name: 'Home',
        platform: platformName(),
        section: 'Interviews',
        limit: PAGE_SIZE,
        page,
      });
      return response?.data && { ...response.data, news: getNews(getRankedRecords(response.data, 'news')) };
    },
  },
  Listicles: {
    heading: 'Strimzo Lists',
    fetchPage: async (page) => {
      const response = (await corvidApi.getListicles({ page, limit: PAGE_SIZE })).data?.data;
      return response && { ...response, news: getListiclesNews(response.result ?? []) };
    },
  },
};

const KINDS_BY_ROUTE: Record<string, ListKind | undefined> = {
  Interviews: 'Interviews',
  MovieOrShowListicle: 'Listicles',
  CastOrCrewListicle: 'Listicles',
};

export function useArticleList() {
  const { name: routeName } = useRoute();
  const navigation = useAppNavigation();
  const {
    source: requestedKind = 'News',
    contentType = 'news',
    titleOfWidget = '',
  } = usePageParams<'NewsRoom'>();
  const kind = KINDS_BY_ROUTE[routeName] ?? requestedKind;
  const { heading, canFilterByPublisher, fetchPage } = LIST_DEFINITIONS[kind];
  const {
    loading: isLoading,
    loadMore: isLoadingMore,
    data: entries,
    nextPage,
  } = useContextStore((state) => state.newsRoomContents);
  const [hasFailed, setHasFailed] = useState(false);
  const [publisher, setPublisher] = useState<Publisher>();
  const [loadTracker] = useState(createTaskTracker);

  // All lists share one slice of the store, so each clears it when it opens and closes, and ignores late responses.
  useLayoutEffect(() => {
    actionDispatch('INITIATE_NEWS_ROOM_CONTENTS');
    return () => {
      loadTracker.cancel();
      actionDispatch('FETCH_MORE_NEWS_ROOM_CONTENTS_FAILURE');
    };
  }, [loadTracker]);

  async function load() {
    const isLatest = loadTracker.start();
    setHasFailed(false);
    // A next page that is still loading will be ignored, so end its loading state here.
    actionDispatch('FETCH_MORE_NEWS_ROOM_CONTENTS_FAILURE');
    actionDispatch('INITIATE_NEWS_ROOM_CONTENTS');
    const page = await fetchPage(1, publisher);
    if (!isLatest()) return;
    if (page) actionDispatch('FETCH_NEWS_ROOM_CONTENTS_SUCCESS', page);
    else actionDispatch('FETCH_NEWS_ROOM_CONTENTS_FAILURE');
    setHasFailed(!page);
  }
  usePageLoad(load, publisher);
  useEffect(() => void analyticsTracker.screenView(`/seeall/${contentType}`), [contentType]);

  return {
    kind,
    heading,
    titleOfWidget,
    isLoading,
    isLoadingMore,
    hasFailed,
    entries,
    canFilterByPublisher,
    publisher,
    togglePublisher: (pressed: Publisher) => setPublisher(pressed === publisher ? undefined : pressed),
    load,
    async loadNext() {
      if (isLoading || isLoadingMore || !nextPage) return;
      actionDispatch('INITIATE_MORE_NEWS_ROOM_CONTENTS');
      const isLatest = loadTracker.start();
      const appendPage = (page: FetchedPage) =>
        isLatest() && actionDispatch('FETCH_MORE_NEWS_ROOM_CONTENTS_SUCCESS', page);
      const fetchEntryPage = async (pageNumber: number) => {
        const page = await fetchPage(pageNumber, publisher);
        return page && { ...page, entries: page.news.filter(isRecord), nextPage: page.nextPage ?? 0 };
      };
      const loadNextPage = async () => {
        const page = await fetchNextEntries(entries, nextPage, fetchEntryPage);
        if (page) appendPage({ ...page, news: [...page.entries] });
        return !!page;
      };
      const hasLoaded = await loadNextPageWithRetry(loadNextPage, isLatest, navigation);
      // The retries continue in the background, but the user can also retry at once by scrolling to the end again.
      if (!hasLoaded) appendPage({ news: [], nextPage });
    },
  };
}
