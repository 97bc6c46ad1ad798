import { AppState } from 'react-native';
import type { AppStateName } from './appState';

/** React Native has other states, too, such as "unknown". The app treats them as active. */
const toAppStateName = (state: string): AppStateName =>
  state === 'background' || state === 'inactive' ? state : 'active';

export const getAppState = (): AppStateName => toAppStateName(AppState.currentState);

export function onAppStateChange(listener: (state: AppStateName) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => listener(toAppStateName(state)));
  return () => subscription.remove();
}
