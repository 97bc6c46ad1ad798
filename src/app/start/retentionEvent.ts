import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { httpRequest } from '@/api/httpRequest';
import { deviceInfo } from '@/platform/deviceInfo';
import { logIfBug } from '@/utils/caughtErrors';

const EVENT_TYPE = 'retention_events';

/** Reports a visit to the server, which counts the days on which the user returns, and may name an event to track. */
export async function sendRetentionEvent(userId: string) {
  try {
    const deviceHeaders = { device_id: deviceInfo.uniqueId() };
    const { data: response } = await httpRequest.post<{ status?: boolean; event?: string } | null>(
      constUrls.countedEvents('create'),
      { event_type: EVENT_TYPE },
      { headers: { ...deviceHeaders, client_id: userId } },
    );
    if (!response?.status || !response.event) return;

    const { event } = response;
    await httpRequest.post(
      constUrls.countedEvents('update'),
      { event, event_type: EVENT_TYPE },
      { headers: deviceHeaders },
    );
    analyticsTracker.track(event, {
      eventAction: '',
      eventLabel: '',
      eventValue: '',
    });
    analyticsTracker.trackAppsFlyerEvents(event);
  } catch (error) {
    logIfBug(error);
    // The next launch tries again.
  }
}
