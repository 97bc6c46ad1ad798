import { createRef } from 'react';
import type { PageContainerHandle } from '@/components/page/PageContainer';
import type { PartnerResponse } from '@/components/player/partnerResponse';
import type { VideoPlayerHandle } from '@/components/player/playerTypes';
import type { TrackPickerSheetHandle } from '@/components/player/controls/TrackPickerSheet';
import type { TitleDetailParams } from '@/constants/pageParams';
import type { AppNavigation } from '@/utils/appNavigation';
import { createListenerList } from '@/utils/listenerList';
import { createTaskTracker } from '@/utils/taskTracker';
import { getSeoKey, getInitialTitle } from './titleParams';
import {
  titlePageReducer,
  createTitlePageState,
  type TitlePageEvent,
  type TitlePageState,
} from './titlePageState';

/**
 * An open title page. After waiting for a server, read the state again with `getState()`, because earlier values may be
 * stale.
 */
export type TitlePage = ReturnType<typeof createTitlePage>;

type PageRoute = {
  /** Several routes open this page. Analytics events include the route's name. */
  routeName: string;
  params(): Partial<TitleDetailParams>;
  navigation: AppNavigation;
};

export function createTitlePage(route: PageRoute) {
  let state = createTitlePageState(getInitialTitle(route.params()));
  const listeners = createListenerList();
  return {
    ...route,
    getState: (): TitlePageState => state,
    dispatch(event: TitlePageEvent): void {
      const nextState = titlePageReducer(state, event);
      if (nextState === state) return;
      state = nextState;
      listeners.notify();
    },
    subscribe: listeners.add,
    /** The key of the title that was requested last. It changes when the page is reused for another title. */
    loadKey: getSeoKey(route.params()),
    /** These trackers detect stale responses, which must not change the page. */
    loadTracker: createTaskTracker(),
    playbackTracker: createTaskTracker(),
    /** The newest request for a stream, even if it has finished. */
    latestStreamRequest: undefined as Promise<unknown> | undefined,
    /** The partner's latest response to a request for a stream. */
    partnerResponse: undefined as PartnerResponse | undefined,
    /** Identifies the sign-in state and plans that the Play button's offer is based on. Empty while it is unknown. */
    playOfferKey: '',
    /** Resolves once the page knows what the Play button offers. */
    latestPlayabilityUpdate: undefined as Promise<unknown> | undefined,

    /** Parts of the screen that actions control. */
    container: createRef<PageContainerHandle>(),
    player: createRef<VideoPlayerHandle>(),
    trackPicker: createRef<TrackPickerSheetHandle>(),
  };
}
