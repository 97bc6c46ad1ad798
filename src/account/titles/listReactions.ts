import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getEventNameForAction, getTitleEventLabel } from '@/utils/title/titleEvents';
import { formatMatchScore, getTitleId } from '@/utils/title/titleFacts';
import { isSignedIn } from '../currentUser';
import { reportTitleEventToRecommender } from '../recommendationEvents';
import { removeDislikedFromServer, isReactionInFlight, setTitleFlags, toggleLike } from './userListChanges';

type ListRules = {
  /** The `eventAction` for analytics. Defaults to the event's name. */
  action?: string;
  /** Reports reactions only to the recommendation engine, and not to analytics. */
  skipsAnalytics?: boolean;
  /** The recommendation engine's names for the page and the location on it. */
  pageName: string;
  location: string;
  /** Whether this is one of the user's own lists, which can also contain sports. */
  isUserList?: boolean;
  /** Asks the server to remove disliked titles even if the user isn't signed in. */
  removesDislikedForGuests?: boolean;
  /** Also reports the user's first dislike, which only takes effect when a prompt closes (`handleCloseInfoCard`). */
  reportsFirstDislike?: boolean;
};

// prettier-ignore
const LISTS = {
  forYou:     { action: 'ForYou/icon',      pageName: 'foryou',        location: 'foryou',        reportsFirstDislike: true },
  similar:    {                             pageName: 'SimilarMovies', location: 'similarmovies' },
  service:    {                             pageName: 'Providers',     location: 'providers',     skipsAnalytics: true },
  timeToKill: { action: 'timetokill/icon',  pageName: 'timetokill',    location: 'timetokill' },
  watchlist:  { action: 'watchList/icon',   pageName: 'watchlist',     location: 'watchlist',     isUserList: true },
  liked:      { action: 'profileLike/icon', pageName: 'Profile',       location: 'Profile',       isUserList: true, removesDislikedForGuests: true },
} satisfies Record<string, ListRules>;

type ReactionKind = 'like' | 'unlike' | 'dislike';

/**
 * Returns the handlers for the like and dislike buttons of a list, under the names that `RecommendationFeedList`
 * expects. They resolve once their requests have ended.
 */
export function createReactionHandlers(list: keyof typeof LISTS) {
  const rules: ListRules = LISTS[list];
  const { action, pageName, location, isUserList } = rules;

  function report(title: TitleRecord, reaction: ReactionKind): void {
    const event = getEventNameForAction(title, reaction);
    if (!rules.skipsAnalytics)
      analyticsTracker.track(event, {
        eventAction: action ?? event,
        eventLabel: isUserList ? getTitleEventLabel(title) : getTitleEventLabel(title, title.strimzo_id),
        eventValue: formatMatchScore(title.match_score),
      });
    reportTitleEventToRecommender(event, title, pageName, {
      title_name: title.name,
      title_id: getTitleId(title),
      event_location: location,
    });
  }

  async function dislike(title: TitleRecord): Promise<void> {
    const isOnUserList = isUserList || title.liked || title.addedToWatchList;
    setTitleFlags(title, { liked: false, addedToWatchList: false, disliked: true });
    dispatchBoth('DISLIKE_MOVIE', title);
    if (isOnUserList && (isSignedIn() || rules.removesDislikedForGuests))
      await removeDislikedFromServer(title);
  }

  return {
    report,
    async handleLikeAction(title: TitleRecord): Promise<void> {
      if (isReactionInFlight(title)) return;
      report(title, title.liked ? 'unlike' : 'like');
      await toggleLike(title, isUserList ? 'pageWithSports' : 'liked');
    },
    async handleDisLikeAction(title: TitleRecord): Promise<void> {
      if (title.disliked) return;
      report(title, 'dislike');
      await dislike(title);
    },
    async handleCloseInfoCard(title: TitleRecord): Promise<void> {
      if (rules.reportsFirstDislike) report(title, 'dislike');
      await dislike(title);
    },
  };
}
