import { createContext } from 'react';

/**
 * The number of the feed page loaded last, for the watch button's analytics events. As a prop, it would re-render whole
 * cards.
 */
export const FeedPageNumberContext = createContext<number | undefined>(undefined);
