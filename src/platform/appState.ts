export { getAppState, onAppStateChange, type AppStateName } from './browser/foreground';
