import { createContext, useContext, useSyncExternalStore } from 'react';
import type { TitlePage } from './titlePage';
import type { TitlePageState } from './titlePageState';

export const TitlePageContext = createContext<TitlePage | null>(null);

/** The page around this component, to hand to what it does: `onPress={() => playTitle(page)}`. */
export function useTitlePage(): TitlePage {
  const page = useContext(TitlePageContext);
  if (!page) throw new Error('This is drawn on the page of a title only');
  return page;
}

/**
 * Reads a part of what the page knows: `usePageState(({ titleData }) => titleData)`. The component draws again only when
 * that part is another one, so read parts and do not build new records here.
 */
export function usePageState<Part>(part: (state: TitlePageState) => Part): Part {
  const page = useTitlePage();
  const read = () => part(page.now());
  return useSyncExternalStore(page.subscribe, read, read);
}
