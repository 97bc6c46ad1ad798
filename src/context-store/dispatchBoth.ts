import type { PayloadArgs } from '@/store/cases';
import type { GlobalCases } from '@/store/rootReducers';
import type { SharedText } from '@/store/sharedActionNames';
import { store } from '@/store/store';
import { contextStore } from './contextStore';
import type { ContextCases } from './storeReducer';

/** Tells both stores of an event that both know: the context store first, then the global one. */
export function dispatchBoth<Type extends SharedText>(
  type: Type,
  ...[payload]: PayloadArgs<ContextCases | GlobalCases, Type>
): void {
  contextStore.dispatch({ type, payload });
  store.dispatch({ type, payload });
}
