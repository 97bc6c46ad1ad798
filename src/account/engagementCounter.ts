import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { httpRequest } from '@/api/httpRequest';
import type { TitleRecord } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';
import { isFreeOnYouTube } from '@/utils/title/watchOptions';

type EngagementKind = 'title' | 'free_youtube_title' | 'article' | 'review';

type EngagementEventBody = {
  event_type: 'userflow_engagement_events';
  content_type: EngagementKind;
  strimZo_id?: string;
  /** Only sent when updating the count. */
  engagement_events_counts?: string;
};

type CountResponse = { engagement_events_counts?: number };

/** The counts that the app reports to the analytics services, and the suffixes of the event names. */
const MILESTONES = new Map<unknown, string>([
  [2, 'click_more_than_1'],
  [4, 'click_more_than_3'],
  [6, 'click_more_than_5'],
]);

/** Increments the server's count of what the user has opened. Never rejects, so callers needn't wait for it. */
export async function EngagementCounter(kind: EngagementKind, strimzoId?: string): Promise<void> {
  const body: EngagementEventBody = {
    event_type: 'userflow_engagement_events',
    content_type: kind,
    strimZo_id: strimzoId,
  };
  const deviceHeaders = { device_id: deviceInfo.uniqueId() };
  const client_id = getUserData(store.getState()).userId ?? '';
  try {
    const { data: countResponse } = await httpRequest.post<CountResponse | ''>(
      constUrls.countedEvents('create'),
      body,
      {
        headers: { ...deviceHeaders, client_id },
      },
    );
    if (!countResponse || typeof countResponse.engagement_events_counts !== 'number') return;

    const engagement_events_counts = String(countResponse.engagement_events_counts + 1);
    const { data: updateResponse } = await httpRequest.post<CountResponse | null>(
      constUrls.countedEvents('update'),
      { ...body, engagement_events_counts },
      { headers: deviceHeaders },
    );
    const eventSuffix = updateResponse && MILESTONES.get(updateResponse.engagement_events_counts);
    if (eventSuffix) reportMilestone(`${kind}_${eventSuffix}`);
  } catch (error) {
    logIfBug(error);
    // Don't retry. A missed click hardly changes the count.
  }
}

function reportMilestone(eventName: string): void {
  analyticsTracker.track(eventName, { eventAction: '', eventLabel: '', eventValue: '' });
  // `track` doesn't send these events to AppsFlyer.
  analyticsTracker.trackAppsFlyerEvents(eventName);
}

/** Counts a click on a title. Titles that are free on YouTube also have a count of their own. */
export function countTitleClick(title: TitleRecord): void {
  if (isFreeOnYouTube(title)) void EngagementCounter('free_youtube_title', title.strimzo_id);
  void EngagementCounter('title', title.strimzo_id);
}
