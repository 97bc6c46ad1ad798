import { analyticsTracker } from '@/analytics/analyticsTracker';
import { constUrls } from '@/api/constUrls';
import { plainRequest } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { noteCaught } from '@/utils/caught';
import { isFreeOnYouTube } from '@/utils/title/showings';

type EngagementKind = 'title' | 'free_youtube_title' | 'article' | 'review';

type EngagementEventBody = {
  event_type: 'userflow_engagement_events';
  content_type: EngagementKind;
  strimZo_id?: string;
  /** Only when the count is written. */
  engagement_events_counts?: string;
};

type Counted = { engagement_events_counts?: number };

/** The counts that the measuring services want to hear of, and what they call them. */
const MILESTONES = new Map<unknown, string>([
  [2, 'click_more_than_1'],
  [4, 'click_more_than_3'],
  [6, 'click_more_than_5'],
]);

/** Counts on the server that somebody opened something. Nobody has to wait for it, and it never fails. */
export async function EngagementCounter(kind: EngagementKind, strimzoId?: string): Promise<void> {
  const body: EngagementEventBody = {
    event_type: 'userflow_engagement_events',
    content_type: kind,
    strimZo_id: strimzoId,
  };
  const device = { device_id: deviceInfo.uniqueId() };
  const client_id = getUserData(store.getState()).userId ?? '';
  try {
    const { data: before } = await plainRequest.post<Counted | ''>(constUrls.countedEvents('create'), body, {
      headers: { ...device, client_id },
    });
    if (!before || typeof before.engagement_events_counts !== 'number') return;

    const engagement_events_counts = String(before.engagement_events_counts + 1);
    const { data: after } = await plainRequest.post<Counted | null>(
      constUrls.countedEvents('update'),
      { ...body, engagement_events_counts },
      { headers: device },
    );
    const milestone = after && MILESTONES.get(after.engagement_events_counts);
    if (milestone) reportMilestone(`${kind}_${milestone}`);
  } catch (error) {
    noteCaught(error);
    // The next tap counts again.
  }
}

function reportMilestone(name: string): void {
  analyticsTracker.track(name, { eventAction: '', eventLabel: '', eventValue: '' });
  // `track` leaves these names to us.
  analyticsTracker.trackAppsFlyerEvents(name);
}

/** A tap on a title. Free videos are counted a second time, on their own. */
export function countTitleClick(title: TitleRecord): void {
  if (isFreeOnYouTube(title)) void EngagementCounter('free_youtube_title', title.strimzo_id);
  void EngagementCounter('title', title.strimzo_id);
}
