import { whenTrackingAllowed } from '../analytics/whenTrackingAllowed';
import { deviceControls } from './device';

/** In browsers, analytics calls aren't sent, only logged in `window.device.analytics`. */
type AnalyticsCall = { call: string; name?: string; params?: unknown };
type AnalyticsService = 'firebase' | 'moEngage' | 'appsFlyer' | 'smartlook';

declare module './device' {
  interface DeviceControls {
    analytics: Record<AnalyticsService, AnalyticsCall[]>;
  }
}

const NON_TRACKING_CALLS = ['initialize', 'logout', 'collectionEnabled', 'dataTracking'];

const log: Record<AnalyticsService, AnalyticsCall[]> = {
  firebase: [],
  moEngage: [],
  appsFlyer: [],
  smartlook: [],
};
deviceControls.add('analytics', log);

/** Calls that track the user are only logged once the user allows tracking. */
export function logAnalyticsCall(
  service: AnalyticsService,
  call: string,
  { name, params }: Omit<AnalyticsCall, 'call'> = {},
): void {
  // Log a copy of `params`, because callers may change them later.
  const entry = { call, name, params: params && structuredClone(params) };
  if (NON_TRACKING_CALLS.includes(call)) log[service].push(entry);
  else whenTrackingAllowed(() => log[service].push(entry));
}
