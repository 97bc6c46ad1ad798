import { createContext } from 'react';

/**
 * The number of the last feed page that was loaded, for the watch button's analytics events. It's a context, because a
 * prop would re-render every card in full each time another page loads.
 */
export const FeedPageNumberContext = createContext<number | undefined>(undefined);
