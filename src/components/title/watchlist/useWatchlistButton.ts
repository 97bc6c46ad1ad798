import { useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import { addToWatchlist, removeFromWatchlist } from '@/account/titles/watchlistAndHidden';
import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { checkIf10ThAddLikedMovie, checkIf25ThAddLikedMovie } from '@/context-store/deviceFlags';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { useOverlayToggles } from '@/components/ui/popup/useOverlayToggles';
import { reportAddToWatchlist, type WatchlistButtonLocation } from './watchlistEvents';

/** The state and action of a watchlist button, and the sign-in prompt for guests who add their 10th or 25th title. */
export function useWatchlistButton(title: TitleRecord, location: Omit<WatchlistButtonLocation, 'routeName'>) {
  const { name: routeName } = useRoute();
  const isOnWatchlist = useTitleFlags(title).addedToWatchList;
  // Stored by title, because lists reuse cards: the next title must not wait for this one's request.
  const [pendingTitle, setPendingTitle] = useState<TitleRecord>();
  const { isShowingAddToWatchList, toggleAddToWatchListDisplay } = useOverlayToggles();
  const [isFirstReminder, setIsFirstReminder] = useState(true);

  async function remindGuestToSignInIfDue() {
    // The title isn't on the list yet, so 9 titles mean that this is the 10th.
    const { length } = contextStore.getState().watchlist.data;
    if (length === 9 && (await checkIf10ThAddLikedMovie()) && !isSignedIn()) toggleAddToWatchListDisplay();
    if (length === 24 && (await checkIf25ThAddLikedMovie()) && !isSignedIn()) {
      setIsFirstReminder(false);
      toggleAddToWatchListDisplay();
    }
  }

  async function toggle() {
    if (!isOnWatchlist) {
      reportAddToWatchlist(title, { routeName, ...location });
      if (!isSignedIn()) void remindGuestToSignInIfDue();
    }
    setPendingTitle(title);
    await (isOnWatchlist ? removeFromWatchlist(title) : addToWatchlist(title));
    setPendingTitle((current) => (current === title ? undefined : current));
  }

  return {
    isOnWatchlist,
    isWaiting: pendingTitle === title,
    toggle,
    prompt: { isVisible: isShowingAddToWatchList, isFirstReminder, close: toggleAddToWatchListDisplay },
  };
}
