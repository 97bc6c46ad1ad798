import { createRef } from 'react';
import type { PageContainerHandle } from '@/components/page/PageContainer';
import type { PartnerAnswer } from '@/components/player/freshAnswer';
import type { VideoPlayerHandle } from '@/components/player/playerTypes';
import type { TrackPickerSheetHandle } from '@/components/player/controls/TrackPickerSheet';
import type { TitleDetailParams } from '@/constants/pageParams';
import type { AppNavigation } from '@/utils/appNavigation';
import { createListenerList } from '@/utils/listenerList';
import { createRunTracker } from '@/utils/runTracker';
import { seoKeyOf, titleFromParams } from './titleFromParams';
import {
  titlePageReducer,
  createTitlePageState,
  type TitlePageEvent,
  type TitlePageState,
} from './titlePageState';

/**
 * One open page of a title. After each wait for a server, read the current state with `getState()`. Values captured by a
 * render may be stale.
 */
export type TitlePage = ReturnType<typeof createTitlePage>;

type Host = {
  /** The page has six route names. */
  routeName: string;
  params(): Partial<TitleDetailParams>;
  navigation: AppNavigation;
};

export function createTitlePage(host: Host) {
  let state = createTitlePageState(titleFromParams(host.params()));
  const changes = createListenerList();
  return {
    ...host,
    getState: (): TitlePageState => state,
    dispatch(event: TitlePageEvent): void {
      const next = titlePageReducer(state, event);
      if (next === state) return;
      state = next;
      changes.notify();
    },
    subscribe: changes.add,
    /** The key of the title that was requested last. The player may go on to another title. */
    loadKey: seoKeyOf(host.params()),
    /** Requests in flight. Only the newest of each kind may change the page. */
    loads: createRunTracker(),
    playbacks: createRunTracker(),
    pendingPlayback: undefined as Promise<unknown> | undefined,
    /** The newest answer that has arrived. */
    partnerAnswer: undefined as PartnerAnswer | undefined,
    /** Identifies the plans behind the play block. "" until that is decided. */
    decidedFor: '',
    pendingDecision: undefined as Promise<unknown> | undefined,

    /** Parts of the screen that actions control. */
    frame: createRef<PageContainerHandle>(),
    player: createRef<VideoPlayerHandle>(),
    trackPicker: createRef<TrackPickerSheetHandle>(),
  };
}
