import { createListenerList } from '@/utils/listenerList';
import { isAppCovered, onAppCoveredChange } from '@/utils/webPageOverApp';
import { getAppState, onAppStateChange } from './appState';

const changeListeners = createListenerList();
onAppStateChange(changeListeners.notify);
onAppCoveredChange(changeListeners.notify);

export const isAppVisible = (): boolean => getAppState() === 'active' && !isAppCovered();

export const onAppVisibilityChange = changeListeners.add;
