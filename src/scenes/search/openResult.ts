import { ACTOR_TYPE, CONTENT } from '@/constants/contentTypes';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actionDispatch } from '@/context-store/contextStore';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { store } from '@/store/store';
import type { AppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { lastQuery } from './lastQuery';
import {
  toTitleRecord,
  reportClickToRecommender,
  reportTitleOrMatchClick,
  reportResultClick,
  reportSearchView,
} from './searchEvents';

type ResultContext = {
  navigation: Pick<AppNavigation, 'push' | 'isFocused'>;
  routeName: string;
  /** The text that the user searched for, or "" for trending titles and recent searches. */
  query: string;
  sourceWidget: string;
};

const STORY_PAGES = {
  [CONTENT.INTERVIEW]: 'InterviewDetails',
  [CONTENT.INTERVIEWS]: 'InterviewDetails',
  [CONTENT.LISTICLE]: 'ListicleDetails',
  [CONTENT.LISTICLES]: 'ListicleDetails',
  [CONTENT.NEWS]: 'NewsDetails',
  [CONTENT.REVIEW]: 'ReviewDetails',
  [CONTENT.REVIEWS]: 'ReviewDetails',
  [CONTENT.QUIZ]: 'NewsDetails',
  [CONTENT.PODCAST]: 'NewsDetails',
} as const;
const hasStoryPage = (contentType: string): contentType is keyof typeof STORY_PAGES =>
  Object.hasOwn(STORY_PAGES, contentType);

/** Opens a search result or a trending title. */
export function openResult(item: SearchResultItem, index: number, context: ResultContext): void {
  if (!context.navigation.isFocused()) return;
  reportResultClick(item, index, context.routeName);
  reportSearchView(context.query);
  const contentType = item.content_type;
  if (contentType === ACTOR_TYPE.CAST || contentType === ACTOR_TYPE.CREW) openPerson(item, context);
  else openContent(item, context);
}

function openPerson(item: SearchResultItem, { navigation, routeName, query, sourceWidget }: ResultContext) {
  // The page shows the person in the store. Reset it, or the previous person would appear for a moment.
  actionDispatch('INITIATE_FETCH_ACTOR_DETAIL');
  navigation.push('CastDetail', {
    id: item.id || item._id,
    type: item.content_type === ACTOR_TYPE.CREW ? ACTOR_TYPE.CREW : ACTOR_TYPE.CAST,
    contentType: item.content_type,
    source: routeName,
    seoUrl: item.seo_url,
    sourceWidget,
    keywordSearched: query,
  });
}

/** Opens a title, match or story, and adds it to the recent searches. */
export function openContent(item: SearchResultItem, context: ResultContext): void {
  const { navigation, routeName } = context;
  const contentType = item.content_type ?? '';
  store.dispatch({ type: 'ADD_TO_RECENT_HISTORY', payload: item });

  if (hasStoryPage(contentType)) {
    // Some servers send plural types, such as "reviews", but the events' names are singular.
    analyticsTracker.trackAppsFlyerEvents(
      `${contentType.replace(/(interview|listicle|review)s/, '$1')}_clicked`,
    );
    navigation.push(STORY_PAGES[contentType], {
      selectedItem: item,
      contentType,
      pageName: 'search_page',
      seoUrl: item.seo_url,
      item: {
        strimzo_id: item.strimzo_id,
        name: item.name,
        published_on: item.published_on,
        cover_image: { url: item.images },
      },
    });
  } else if (contentType === CONTENT.SPORTS) {
    analyticsTracker.trackAppsFlyerEvents('sport_clicked');
    reportTitleOrMatchClick('sports_click', item);
    navigation.push('MatchDetailScreen', { strimzo_id: item.strimzo_id, item: toTitleRecord(item) });
  } else {
    openTitle(item, context);
  }
  reportClickToRecommender(item, routeName);
}

function openTitle(item: SearchResultItem, { navigation, query, sourceWidget }: ResultContext) {
  actionDispatch('UPDATE_MOVIE_TRAILER_BUTTON', true);
  reportTitleOrMatchClick(item.content_type === 'movie' ? 'movie_click' : 'show_click', item);
  navigation.push('MovieDetail', {
    ...getTitleDetailParams(toTitleRecord(item), 'Search'),
    sourceWidget,
    keywordSearched: query,
    VoiceKeywordSearch: lastQuery.spoken,
    showOnlyMovieButton: !item.videos_trailers?.length,
  });
}
