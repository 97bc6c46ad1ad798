import { useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import { addToWatchlist, removeFromWatchlist } from '@/account/titles/watchlistAndHidden';
import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { checkIf10ThAddLikedMovie, checkIf25ThAddLikedMovie } from '@/context-store/deviceFlags';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { useOverlayToggles } from '@/components/ui/popup/useOverlayToggles';
import { reportAddToWatchlist, type ButtonPlace } from './watchlistEvents';

/** The state and action of a watchlist button, and the sign-in prompt that guests see after some presses. */
export function useWatchlistButton(title: TitleRecord, place: Omit<ButtonPlace, 'routeName'>) {
  const { name: routeName } = useRoute();
  const isOnWatchlist = useTitleFlags(title).addedToWatchList;
  // Lists recycle cards, so a new title's button must not wait for the previous title's request.
  const [waitingFor, setWaitingFor] = useState<TitleRecord>();
  const { isShowingAddToWatchList, toggleAddToWatchListDisplay } = useOverlayToggles();
  const [isFirstReminder, setIsFirstReminder] = useState(true);

  async function remindGuest() {
    const { length } = contextStore.getState().watchlist.data;
    if (length === 9 && (await checkIf10ThAddLikedMovie()) && !isSignedIn()) toggleAddToWatchListDisplay();
    if (length === 24 && (await checkIf25ThAddLikedMovie()) && !isSignedIn()) {
      setIsFirstReminder(false);
      toggleAddToWatchListDisplay();
    }
  }

  async function toggle() {
    if (!isOnWatchlist) {
      reportAddToWatchlist(title, { routeName, ...place });
      if (!isSignedIn()) void remindGuest();
    }
    setWaitingFor(title);
    await (isOnWatchlist ? removeFromWatchlist(title) : addToWatchlist(title));
    setWaitingFor((current) => (current === title ? undefined : current));
  }

  return {
    isOnWatchlist,
    isWaiting: waitingFor === title,
    toggle,
    prompt: { isShown: isShowingAddToWatchList, isFirstReminder, close: toggleAddToWatchListDisplay },
  };
}
