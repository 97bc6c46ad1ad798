import { listenerList } from '@/utils/listenerList';
import { isAppCovered, onCoverChange } from '@/utils/webPageOverApp';
import { currentAppState, onAppStateChange } from './appState';

const changes = listenerList();
onAppStateChange(changes.tell);
onCoverChange(changes.tell);

/** Whether the user sees the app: it is active, and no web page covers it. */
export const isAppInFront = (): boolean => currentAppState() === 'active' && !isAppCovered();

export const onAppInFrontChange = changes.add;
