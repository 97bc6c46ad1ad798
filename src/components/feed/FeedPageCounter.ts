import { createContext } from 'react';

/** The feed's page count, for the watch button's events. As a context, it doesn't re-render whole cards. */
export const FeedPageCounter = createContext<number | undefined>(undefined);
