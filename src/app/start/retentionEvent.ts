import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { plainRequest } from '@/api/plainRequest';
import { deviceInfo } from '@/platform/deviceInfo';
import { logIfBug } from '@/utils/caughtErrors';

const EVENT_TYPE = 'retention_events';

/** The server counts the days on which a user returns, and names the event to send when one is due. */
export async function sendRetentionEvent(userId: string) {
  try {
    const device = { device_id: deviceInfo.uniqueId() };
    const { data: due } = await plainRequest.post<{ status?: boolean; event?: string } | null>(
      constUrls.countedEvents('create'),
      { event_type: EVENT_TYPE },
      { headers: { ...device, client_id: userId } },
    );
    if (!due?.status || !due.event) return;

    const { event } = due;
    await plainRequest.post(
      constUrls.countedEvents('update'),
      { event, event_type: EVENT_TYPE },
      { headers: device },
    );
    analyticsTracker.track(event, {
      eventAction: '',
      eventLabel: '',
      eventValue: '',
    });
    analyticsTracker.trackAppsFlyerEvents(event);
  } catch (error) {
    logIfBug(error);
    // The next start tries again.
  }
}
