import { createContext } from 'react';

/** The number of the last feed page that was loaded. As a prop, it would re-render every card in full. */
export const FeedPageNumberContext = createContext<number | undefined>(undefined);
