import { useEffect } from 'react';
import { useFocusEffect, useRoute } from '@react-navigation/native';
import { useIsSignedIn } from '@/account/currentUser';
import { createReactionHandlers } from '@/account/titles/listReactions';
import { markWatchlistFocused } from '@/account/titles/watchlistAndHidden';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import * as smartlook from '@/platform/analytics/smartlook';
import { getEventNameForAction, getTitleEventLabel } from '@/utils/title/titleEvents';
import { formatMatchScore } from '@/utils/title/titleFacts';
import { getTitleSize } from '@/utils/values';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { AppText } from '@/components/ui/text/AppText';
import { profileListStyles } from './profileListStyles';
import { ListPlaceholder } from './ProfileTitleList';
import type { UserListState } from './useUserList';
import { WatchlistGuestPrompt } from './WatchlistGuestPrompt';

const reactions = createReactionHandlers('watchlist');

export function WatchlistTab({ list }: { list: UserListState }) {
  const { name: routeName } = useRoute();
  const isSignedIn = useIsSignedIn();
  useEffect(reportVisit, []);
  useFocusEffect(markWatchlistFocused);

  const dislike = async (title: TitleRecord) => {
    const request = reactions.handleDisLikeAction(title);
    reportRemoval(title, routeName);
    await request;
    // If the server hasn't removed the title, this brings it back.
    await list.load();
  };

  if (list.titles.length === 0)
    return (
      <ListPlaceholder list={list}>
        <WatchlistGuestPrompt isGuest={!isSignedIn} />
      </ListPlaceholder>
    );
  return (
    <>
      <AppText text={getTitleSize(list.titles)} style={profileListStyles.count} />
      <RecommendationFeedList
        pageName={SCREENS.WATCHLIST}
        data={list.titles}
        hideBottomTab
        handleLikeAction={reactions.handleLikeAction}
        handleDisLikeAction={(title) => void dislike(title)}
        handleLoadMore={list.loadMore}
        loadingMore={list.isLoadingMore}
      />
    </>
  );
}

function reportVisit(): void {
  void analyticsTracker.screenView('/watchlist');
  smartlook.trackNavigation('Watchlist', 'enter');
  analyticsTracker.track('nav_hamburger_icon_click', { eventAction: 'watchlist' });
}

/** Reports that a dislike has removed the title. Also reports an unlike, even if the user hadn't liked the title. */
function reportRemoval(title: TitleRecord, routeName: string): void {
  analyticsTracker.track(getEventNameForAction(title, 'removefromwatchlist'), {
    eventAction: routeName,
    eventLabel: getTitleEventLabel(title),
    eventValue: formatMatchScore(title.match_score),
  });
  reactions.report(title, 'unlike');
}
