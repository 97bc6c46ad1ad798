import { AppState } from 'react-native';
import type { AppStateName } from './appState';

/** React Native has further states, such as "unknown". They count as active. */
const toAppStateName = (state: string): AppStateName =>
  state === 'background' || state === 'inactive' ? state : 'active';

export const getAppState = (): AppStateName => toAppStateName(AppState.currentState);

export function onAppStateChange(listener: (state: AppStateName) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => listener(toAppStateName(state)));
  return () => subscription.remove();
}
