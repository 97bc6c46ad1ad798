import { isAppCovered, onCoverChange } from '@/utils/webPageOverApp';
import { currentAppState, onAppStateChange } from './appState';

const listeners = new Set<() => void>();
const tell = () => [...listeners].forEach((listener) => listener());
onAppStateChange(tell);
onCoverChange(tell);

/** Whether somebody sees the app: the phone shows it, and nothing else in its place. */
export const isAppInFront = (): boolean => currentAppState() === 'active' && !isAppCovered();

export function onAppInFrontChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
