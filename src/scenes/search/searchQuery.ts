import { getSignedInUserId } from '@/account/currentUser';
import { getPreferredLanguages } from '@/analytics/analyticsParams';
import type { SearchQuery } from '@/store/requests/searchRequests';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { STORY_KINDS, STORY_SOURCES, type StoryFilter } from './stories/storyFilter';

export const RESULT_TABS = [
  { label: 'All', type: 'all' },
  { label: 'Movies', type: 'movie' },
  { label: 'Shows', type: 'show' },
  { label: 'Cast', type: 'cast' },
  { label: 'Crew', type: 'crew' },
  { label: 'Stories', type: 'story' },
  { label: 'Sports', type: 'sport' },
] as const;
export type ResultTab = (typeof RESULT_TABS)[number]['label'];

const PAGE_SIZE = 10;

/** Returns the query for a search of all types and languages. */
export const createSearchQuery = (text: string, isVoice: boolean): SearchQuery => ({
  query: text.trim(),
  limit: PAGE_SIZE,
  language: '',
  source: '',
  sort_by: '',
  filterType: '',
  isVoice,
  usersUniqueId: getSignedInUserId(),
});

/** Returns the query for a search within one tab, in the user's preferred languages. */
export const createTabQuery = (
  text: string,
  isVoice: boolean,
  tab: ResultTab,
  storyFilter: StoryFilter,
): SearchQuery => ({
  ...createSearchQuery(text, isVoice),
  language: getPreferredLanguages(getOnboardingData(store.getState()).languages.selectedLanguages),
  page: 1,
  type: RESULT_TABS.find(({ label }) => label === tab)?.type,
  ...(tab === 'Stories' && {
    type: STORY_KINDS[storyFilter.kindIndex].type,
    source: STORY_SOURCES[storyFilter.sourceIndex].source,
    sort_by: storyFilter.isNewestFirst ? 'recent' : 'relevance',
    filterType: 'story' as const,
  }),
});
