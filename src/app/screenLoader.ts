import { lazy, type ComponentType } from 'react';
import { noteCaught } from '@/utils/caught';

type Screens = typeof import('./screens');

/** The first tab has drawn what is in sight by then. */
const FIRST_TAB_TIME = 1000;
const RETRY = 2000;

let screens: Screens | undefined;

/** A browser fetches all screens but the first in a file of their own. Over a broken connection it goes on trying. */
export async function loadScreens(): Promise<Screens> {
  const tryAgain = (error: unknown) => {
    noteCaught(error);
    return new Promise((resolve) => setTimeout(resolve, RETRY)).then(loadScreens);
  };
  return (screens ??= await import('./screens').catch(tryAgain));
}

/** Loads the screens before somebody asks for one, but not while the first tab is being drawn. */
export function prepareScreens(): () => void {
  const timer = setTimeout(loadScreens, FIRST_TAB_TIME);
  return () => clearTimeout(timer);
}

/** The component of a page. Whoever opens the page before the screens have come sees that it is loading. */
export function screen(name: keyof Screens): () => ComponentType {
  const late = lazy(async () => ({ default: (await loadScreens())[name] as ComponentType }));
  let component: ComponentType | undefined;
  // The first answer stays: with another one an open page would start anew.
  return () => (component ??= (screens?.[name] as ComponentType) ?? late);
}
