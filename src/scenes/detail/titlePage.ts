import type { TitleDetailParams } from '@/constants/pageParams';
import type { AppNavigation } from '@/utils/appNavigation';
import { newestRun } from '@/utils/newestRun';
import { titleKnownBy } from './loadKey';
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
  const listeners = new Set<() => void>();
  return {
    ...host,
    now: (): TitlePageState => state,
    tell(event: TitlePageEvent): void {
      const next = titlePageAfter(state, event);
      if (next === state) return;
      state = next;
      [...listeners].forEach((listener) => listener());
    },
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    loads: newestRun(),
    similarLoads: newestRun(),
  };
}
