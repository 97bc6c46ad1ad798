import { analyticsTracker } from '@/analytics/analyticsTracker';
import { plainRequest } from '@/api/plainRequest';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';

const EVENT_TYPE = 'retention_events';
const eventsUrl = (verb: 'create' | 'update') => `${config.APP_API_URL}v2.1/web/analytics/events/${verb}`;

/** The server counts the days on which people come back, and names the event when one is due. */
export async function sendRetentionEvent(userId: string) {
  try {
    const device = { device_id: deviceInfo.uniqueId() };
    const { data: due } = await plainRequest.post<{ status?: boolean; event?: string }>(
      eventsUrl('create'),
      { event_type: EVENT_TYPE },
      { headers: { ...device, client_id: userId } },
    );
    if (!due.status || !due.event) return;

    const { event } = due;
    await plainRequest.post(eventsUrl('update'), { event, event_type: EVENT_TYPE }, { headers: device });
    analyticsTracker.track(event, {
      eventAction: '',
      eventLabel: '',
      eventValue: '',
    });
    analyticsTracker.trackAppsFlyerEvents(event);
  } catch {
    // The next start counts again.
  }
}
