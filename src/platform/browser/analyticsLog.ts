import { measure } from '../measuring/measuring';
import { device } from './device';

/** One call of a measurement service, readable in `window.device.analytics`. */
type AnalyticsCall = { call: string; name?: string; params?: unknown };
type Service = 'firebase' | 'moEngage' | 'appsFlyer' | 'smartlook';

declare module './device' {
  interface DeviceControls {
    analytics: Record<Service, AnalyticsCall[]>;
  }
}

/** Calls that measure nobody. */
const ALWAYS_HEARD = ['initialize', 'logout', 'collectionEnabled', 'dataTracking'];

const log: Record<Service, AnalyticsCall[]> = { firebase: [], moEngage: [], appsFlyer: [], smartlook: [] };
device.add('analytics', log);

/** Keeps the call as it was made: later changes to the caller's record do not reach the log. */
export function record(service: Service, call: string, name?: string, params?: unknown): void {
  const entry = { call, name, params: params && structuredClone(params) };
  if (ALWAYS_HEARD.includes(call)) log[service].push(entry);
  else measure(() => log[service].push(entry));
}
