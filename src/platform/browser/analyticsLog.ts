import { whenTrackingAllowed } from '../measuring/whenTrackingAllowed';
import { device } from './device';

/** A call to an analytics service, listed in `window.device.analytics`. */
type AnalyticsCall = { call: string; name?: string; params?: unknown };
type Service = 'firebase' | 'moEngage' | 'appsFlyer' | 'smartlook';

declare module './device' {
  interface DeviceControls {
    analytics: Record<Service, AnalyticsCall[]>;
  }
}

/** Calls that don't track the user. */
const ALWAYS_LOGGED = ['initialize', 'logout', 'collectionEnabled', 'dataTracking'];

const log: Record<Service, AnalyticsCall[]> = { firebase: [], moEngage: [], appsFlyer: [], smartlook: [] };
device.add('analytics', log);

/** Logs a copy of the parameters, so that later changes to the caller's record don't affect the log. */
export function record(service: Service, call: string, name?: string, params?: unknown): void {
  const entry = { call, name, params: params && structuredClone(params) };
  if (ALWAYS_LOGGED.includes(call)) log[service].push(entry);
  else whenTrackingAllowed(() => log[service].push(entry));
}
