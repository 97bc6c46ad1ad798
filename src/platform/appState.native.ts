import { AppState } from 'react-native';
import type { AppStateName } from './appState';

const known = (state: string): AppStateName =>
  state === 'background' || state === 'inactive' ? state : 'active';

export const currentAppState = (): AppStateName => known(AppState.currentState);

export function onAppStateChange(listener: (state: AppStateName) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => listener(known(state)));
  return () => subscription.remove();
}
