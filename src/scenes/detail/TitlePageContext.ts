import { createContext, useContext, useSyncExternalStore } from 'react';
import type { TitlePage } from './titlePage';
import type { TitlePageState } from './titlePageState';

export const TitlePageContext = createContext<TitlePage | null>(null);

/** Returns the page that contains this component, to pass to actions: `onPress={() => playTitle(page)}`. */
export function useTitlePage(): TitlePage {
  const page = useContext(TitlePageContext);
  if (!page) throw new Error('useTitlePage only works inside a TitlePageContext');
  return page;
}

/**
 * Reads a part of the page's state: `usePageState(({ titleData }) => titleData)`. The component only re-renders when
 * that part changes, so the selector must not create new objects.
 */
export function usePageState<Part>(selector: (state: TitlePageState) => Part): Part {
  const page = useTitlePage();
  const getSnapshot = () => selector(page.getState());
  return useSyncExternalStore(page.subscribe, getSnapshot, getSnapshot);
}
