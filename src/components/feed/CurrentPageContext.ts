import { createContext } from 'react';

/** The feed's page counter, for the watch button's events. As a prop, it would re-render whole cards. */
export const CurrentPageContext = createContext<number | undefined>(undefined);
