import { createContext } from 'react';

/** How many pages the feed has loaded. Only the events of the watch button tell it, so no whole card is drawn for it. */
export const FeedPageCounter = createContext<number | undefined>(undefined);
