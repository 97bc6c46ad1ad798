import { useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { useRoute } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams, getTrailerParams } from '@/utils/title/titleDetailParams';
import { isFreeOnYouTube } from '@/utils/title/watchOptions';
import { useBackKeyWithReport } from '@/components/page/useBackKeyWithReport';
import { openSportsRecord } from '@/components/title/openSportsRecord';
import {
  reportCalendarInfoClick,
  reportBackKeyExit,
  trackFeedTitleClick,
  reportReasonClick,
  trackSportsClick,
  reportTrailerClick,
} from './feedEvents';
import type { TitleReaction } from './useFirstReactionPrompt';

type CardAction = (title: TitleRecord, index: number) => void;

type FeedActionsOptions = {
  pageName: string;
  currentPage?: number;
  getCalendarWeek?: (title: TitleRecord) => string | undefined;
  /** Whether the next like or dislike is the user's first. */
  isFirstReaction: boolean;
  /** Resolves when the like has succeeded or failed. */
  onLike?: (title: TitleRecord) => Promise<void> | void;
  onDislike?: (title: TitleRecord) => void;
  onReaction: CardAction;
  toggleReasonPopup: CardAction;
  firstReactionPrompt: { show(reaction: TitleReaction): void; cancel(): void };
};

export type FeedActions = Record<
  | 'openFromCard'
  | 'openFromPoster'
  | 'like'
  | 'dislike'
  | 'toggleReason'
  | 'watchTrailer'
  | 'openCalendarQuickView',
  CardAction
>;

/** Returns the actions of one card. They stay the same when the card is recycled, so its buttons don't re-render. */
export function useCardActions(feedActions: FeedActions, title: TitleRecord, index: number) {
  const card = useRef({ title, index });
  useLayoutEffect(() => {
    card.current = { title, index };
  });
  return useMemo(() => {
    const names = Object.keys(feedActions) as (keyof FeedActions)[];
    const boundActions = names.map((name) => [
      name,
      () => feedActions[name](card.current.title, card.current.index),
    ]);
    return Object.fromEntries(boundActions) as Record<keyof FeedActions, () => void>;
  }, [feedActions]);
}

/** Returns the actions for a feed's cards. The functions are stable, so they don't re-render any card. */
export function useFeedActions(options: FeedActionsOptions): FeedActions {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const latest = useRef({ ...options, routeName });
  useEffect(() => {
    latest.current = { ...options, routeName };
  });
  useBackKeyWithReport(() => reportBackKeyExit(latest.current));

  return useMemo(() => {
    const reportClick: CardAction = (title, index) => trackFeedTitleClick(title, index, latest.current);

    const reportAndOpenSportsRecord = (title: TitleRecord) => {
      trackSportsClick(title, latest.current.pageName);
      openSportsRecord(navigation, title);
    };

    const openTitle = (title: TitleRecord, index: number, params: Record<string, unknown>) => {
      actionDispatch(actions.UPDATE_MOVIE_TRAILER_BUTTON, true);
      navigation.push('MovieDetail', {
        ...getTitleDetailParams(title, latest.current.routeName),
        ...params,
      });
      reportClick(title, index);
    };

    /**
     * Shows a prompt if this is the user's first like or dislike, and otherwise closes any open prompt. Returns whether
     * it has shown one.
     */
    const showPromptIfFirstReaction = (reaction: TitleReaction) => {
      const { isFirstReaction, firstReactionPrompt, onReaction } = latest.current;
      onReaction(reaction.title, reaction.index);
      if (isFirstReaction) {
        firstReactionPrompt.show(reaction);
        actionDispatch(actions.USER_FIRST_LIKE_DISLIKE_CLICK, false);
      } else firstReactionPrompt.cancel();
      return isFirstReaction;
    };

    /**
     * Ignores the second of two quick taps, because the first has already opened a page. The second couldn't open
     * another one, but would still be reported as a click.
     */
    const ifFocused =
      (open: CardAction): CardAction =>
      (title, index) => {
        if (navigation.isFocused()) open(title, index);
      };

    return {
      openFromCard: ifFocused((title, index) => {
        if (title.content_type === 'sport') return reportAndOpenSportsRecord(title);
        const { pageName } = latest.current;
        if (pageName === SCREENS.FOR_YOU) {
          const screenClass = title.content_type === 'movie' ? '/moviedetails' : '/showdetails';
          void analyticsTracker.screenView(`${screenClass}/${pageName}`, screenClass);
        }
        openTitle(title, index, {
          sourceWidget: 'PostOnboarding-ForYou',
          showOnlyMovieButton: isFreeOnYouTube(title),
        });
      }),
      openFromPoster: ifFocused((title, index) => {
        if (title.content_type === 'sport') reportAndOpenSportsRecord(title);
        else openTitle(title, index, { sourceWidget: '', pageName: latest.current.routeName });
      }),

      like(title, index) {
        const hasPrompt = !title.liked && showPromptIfFirstReaction({ title, index, isDislike: false });
        void Promise.resolve(latest.current.onLike?.(title)).then(() => {
          // The like has failed, and the user has already seen an error message. So close the prompt.
          if (hasPrompt && !title.liked) latest.current.firstReactionPrompt.cancel();
        });
        reportClick(title, index);
      },
      dislike(title, index) {
        // The first dislike is applied when its prompt closes: see `useFirstReactionPrompt`.
        const hasPrompt = showPromptIfFirstReaction({ title, index, isDislike: true });
        if (!hasPrompt) latest.current.onDislike?.(title);
        reportClick(title, index);
        if (!hasPrompt) dispatchBoth('REMOVE_FROM_WATCHLIST', title);
      },

      toggleReason(title, index) {
        latest.current.toggleReasonPopup(title, index);
        reportReasonClick(title, latest.current.routeName);
      },
      watchTrailer: ifFocused((title) => {
        reportTrailerClick(title, latest.current.routeName);
        navigation.push('Trailer', getTrailerParams(title, latest.current.pageName));
      }),
      openCalendarQuickView: ifFocused((title) => {
        const { getCalendarWeek, pageName } = latest.current;
        const timeSection = getCalendarWeek?.(title);
        const { id, seoKey, contentType, name, item } = getTitleDetailParams(title, pageName);
        reportCalendarInfoClick(title, timeSection);
        navigation.push('IntermediateScreen', {
          id,
          seoKey,
          contentType,
          name,
          item,
          source: pageName,
          // The default section, as in `TitlePosterCard`.
          section: 'xyz',
          timeSection,
          keywordSearched: '',
          watchlistMovieShow: true,
          calendar: true,
          clickedData: title,
          showOnlyMovieButton: false,
        });
      }),
    };
  }, [navigation]);
}
