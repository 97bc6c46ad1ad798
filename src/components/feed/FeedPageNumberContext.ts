import { createContext } from 'react';

/** The number of the last loaded feed page. As a prop, it would re-render whole cards, not only their buttons. */
export const FeedPageNumberContext = createContext<number | undefined>(undefined);
