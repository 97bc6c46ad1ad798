export { currentAppState, onAppStateChange, type AppStateName } from './browser/foreground';
