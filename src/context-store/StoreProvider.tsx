import { createContext, type ReactNode } from 'react';
import { createSelectorHook, Provider, type ReactReduxContextValue } from 'react-redux';
import { contextStore } from './contextStore';
import type { StoreState } from './types';

const StoreContext = createContext<ReactReduxContextValue<StoreState> | null>(null);

export const StoreProvider = ({ children }: { children: ReactNode }) => (
  <Provider store={contextStore} context={StoreContext as never}>
    {children}
  </Provider>
);

/** Selects a part of the context store. The component only re-renders when that part changes. */
export const useContextStore = createSelectorHook(StoreContext).withTypes<StoreState>();
