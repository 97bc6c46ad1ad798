import { createRef } from 'react';
import type { PageContainerHandle } from '@/components/page/PageContainer';
import type { PartnerAnswer } from '@/components/player/freshAnswer';
import type { VideoPlayerHandle } from '@/components/player/playerTypes';
import type { TrackPickerSheetHandle } from '@/components/player/controls/TrackPickerSheet';
import type { TitleDetailParams } from '@/constants/pageParams';
import type { AppNavigation } from '@/utils/appNavigation';
import { listenerList } from '@/utils/listenerList';
import { newestRun } from '@/utils/newestRun';
import { loadKeyOf, titleKnownBy } from './loadKey';
import { titlePageAfter, titlePageAtStart, type TitlePageEvent, type TitlePageState } from './titlePageState';

/**
 * One open page of a title. Steps that wait for a server ask it for the present state each time, and never work with
 * what a drawing has captured.
 */
export type TitlePage = ReturnType<typeof createTitlePage>;

type Host = {
  /** The same page has six names. */
  routeName: string;
  params(): Partial<TitleDetailParams>;
  navigation: AppNavigation;
};

export function createTitlePage(host: Host) {
  let state = titlePageAtStart(titleKnownBy(host.params()));
  const changes = listenerList();
  return {
    ...host,
    now: (): TitlePageState => state,
    tell(event: TitlePageEvent): void {
      const next = titlePageAfter(state, event);
      if (next === state) return;
      state = next;
      changes.tell();
    },
    subscribe: changes.add,
    /** The title that was asked for last: the player can go on to another one. */
    loadKey: loadKeyOf(host.params()),
    /** Requests that are under way, of which only the newest may change the page. */
    loads: newestRun(),
    playbacks: newestRun(),
    pendingPlayback: undefined as Promise<unknown> | undefined,
    /** The newest one that has come. */
    partnerAnswer: undefined as PartnerAnswer | undefined,
    /** The plans that the play block goes by, "" until it has been decided. */
    decidedFor: '',
    pendingDecision: undefined as Promise<unknown> | undefined,

    /** Parts of the screen that are told what to do. */
    frame: createRef<PageContainerHandle>(),
    player: createRef<VideoPlayerHandle>(),
    trackPicker: createRef<TrackPickerSheetHandle>(),
  };
}
