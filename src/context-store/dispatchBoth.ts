import type { TitleRecord } from '@/constants/records';
import type { PayloadArgs } from '@/store/cases';
import { saveAction } from '@/store/scheduleSave';
import { toSavedTitle } from '@/store/savedTitles';
import type { GlobalCases } from '@/store/rootReducers';
import { isTitleAction } from '@/store/shared/titleActions';
import type { SharedActionType } from '@/store/sharedActionNames';
import { store } from '@/store/store';
import { contextStore } from './contextStore';
import type { ContextCases } from './storeReducer';

/**
 * Dispatches a shared action to both stores: first the context store, then the global one. Title actions are also saved
 * immediately, because the app may close before it has saved the changed lists.
 */
export function dispatchBoth<Type extends SharedActionType>(
  type: Type,
  ...[payload]: PayloadArgs<ContextCases | GlobalCases, Type>
): void {
  contextStore.dispatch({ type, payload });
  store.dispatch({ type, payload });
  if (isTitleAction(type) && payload) saveAction({ type, payload: toSavedTitle(payload as TitleRecord) });
}
