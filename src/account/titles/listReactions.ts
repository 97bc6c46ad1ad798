import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { titleEventName, titleLabel } from '@/utils/title/titleEvents';
import { scoreText, titleId } from '@/utils/title/titleFacts';
import { isSignedIn } from '../currentUser';
import { logTitleEvent } from '../engineEvents';
import { clearDisliked, isWaitingForServer, mark, toggleLike } from './likes';

type ListRules = {
  /** The action of the analytics events. "" stands for the event's own name; without it only the engine hears. */
  action?: string;
  /** The page and the place on it, as the recommendation engine knows them. */
  page: string;
  place: string;
  /** A list of the person's own, in which sports stand beside the films. */
  isOwn?: boolean;
  /** A guest account has lists on the server, too. */
  clearsForGuests?: boolean;
  /** The closing is reported as a dislike, too. */
  reportsClose?: boolean;
};

// prettier-ignore
const LISTS = {
  forYou:     { action: 'ForYou/icon',      page: 'foryou',        place: 'foryou',        reportsClose: true },
  similar:    { action: '',                 page: 'SimilarMovies', place: 'similarmovies' },
  service:    {                             page: 'Providers',     place: 'providers' },
  timeToKill: { action: 'timetokill/icon',  page: 'timetokill',    place: 'timetokill' },
  watchlist:  { action: 'watchList/icon',   page: 'watchlist',     place: 'watchlist',     isOwn: true },
  liked:      { action: 'profileLike/icon', page: 'Profile',       place: 'Profile',       isOwn: true, clearsForGuests: true },
} satisfies Record<string, ListRules>;

type Reaction = 'like' | 'unlike' | 'dislike';

/**
 * What the like and dislike buttons of a list of titles do; the names are those that `RecommendationFeedList` takes.
 * Each call ends when the server has answered.
 */
export function listReactions(list: keyof typeof LISTS) {
  const rules: ListRules = LISTS[list];
  const { action, page, place, isOwn } = rules;

  function report(title: TitleRecord, reaction: Reaction): void {
    const event = titleEventName(title, reaction);
    if (action !== undefined)
      analyticsTracker.track(event, {
        eventAction: action || event,
        eventLabel: isOwn ? titleLabel(title) : titleLabel(title, title.strimzo_id),
        eventValue: scoreText(title.match_score),
      });
    logTitleEvent(event, title, page, {
      title_name: title.name,
      title_id: titleId(title),
      event_location: place,
    });
  }

  async function dislike(title: TitleRecord): Promise<void> {
    const isOnServer = isOwn || title.liked || title.addedToWatchList;
    mark(title, { liked: false, addedToWatchList: false, disliked: true });
    dispatchBoth('DISLIKE_MOVIE', title);
    if (isOnServer && (isSignedIn() || rules.clearsForGuests)) await clearDisliked(title);
  }

  return {
    report,
    async handleLikeAction(title: TitleRecord): Promise<void> {
      if (isWaitingForServer(title)) return;
      report(title, title.liked ? 'unlike' : 'like');
      await toggleLike(title, isOwn ? 'withSports' : 'liked');
    },
    async handleDisLikeAction(title: TitleRecord): Promise<void> {
      if (title.disliked) return;
      report(title, 'dislike');
      await dislike(title);
    },
    async handleCloseInfoCard(title: TitleRecord): Promise<void> {
      if (rules.reportsClose) report(title, 'dislike');
      await dislike(title);
    },
  };
}
