import { listenerList } from '@/utils/listenerList';
import { isAppCovered, onCoverChange } from '@/utils/webPageOverApp';
import { currentAppState, onAppStateChange } from './appState';

const changes = listenerList();
onAppStateChange(changes.tell);
onCoverChange(changes.tell);

/** Whether somebody sees the app: the phone shows it, and nothing else in its place. */
export const isAppInFront = (): boolean => currentAppState() === 'active' && !isAppCovered();

export const onAppInFrontChange = changes.add;
