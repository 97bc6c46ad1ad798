import { createListenerList } from '@/utils/listenerList';
import { isAppCovered, onAppCoveredChange } from '@/utils/webPageOverApp';
import { getAppState, onAppStateChange } from './appState';

const changeListeners = createListenerList();
onAppStateChange(changeListeners.notify);
onAppCoveredChange(changeListeners.notify);

/** Whether the user sees the app: it is active, and no web page covers it. */
export const isAppVisible = (): boolean => getAppState() === 'active' && !isAppCovered();

export const onAppVisibilityChange = changeListeners.add;
