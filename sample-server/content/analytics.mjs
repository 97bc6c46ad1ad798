import { RequestError } from '../http/readRequest.mjs';

const getContentCounterKey = (headers, body) => `${headers.device_id} ${body.content_type}`;

/** Adds a disliked title to the user's dislikes, which For You leaves out. A like removes it again. */
function updateDislikes(user, { event, details }) {
  const id = details?.title_id;
  if (!id || !/^(movie|show)_(dis)?like$/.test(event)) return;
  const otherDislikes = user.dislikes.filter((other) => other !== id);
  user.dislikes = event.endsWith('_dislike') ? [id, ...otherDislikes] : otherDislikes;
}

export const analyticsRoutes = {
  'POST content/v3/mobile/analytics': ({ body, headers, state }) => {
    if (typeof body?.event !== 'string') throw new RequestError(400, 'An event needs a name');
    state.analyticsEvents.push(body);
    updateDislikes(state.getUser(headers), body);
    return { message: 'Noted' };
  },

  // These requests count how often each device has started the app, and opened each type of content. Despite their
  // names, "create" reads a count, and "update" changes it.
  'POST content/v2.1/web/analytics/events/create': ({ body = {}, headers, state }) => {
    if (body.event_type === 'retention_events') {
      // Unlike the real server, this one counts each start of the app as a day.
      const days = state.usageCounts.get(`${headers.device_id} retention`) ?? 0;
      return { status: true, event: `retention_day_${days + 1}` };
    }
    return { engagement_events_counts: state.usageCounts.get(getContentCounterKey(headers, body)) ?? 0 };
  },
  'POST content/v2.1/web/analytics/events/update': ({ body = {}, headers, state }) => {
    if (body.event_type === 'retention_events') {
      const key = `${headers.device_id} retention`;
      state.usageCounts.set(key, (state.usageCounts.get(key) ?? 0) + 1);
      return { status: true };
    }
    const count = Number(body.engagement_events_counts);
    if (!Number.isInteger(count)) throw new RequestError(400, 'engagement_events_counts is not a number');
    state.usageCounts.set(getContentCounterKey(headers, body), count);
    return { engagement_events_counts: count };
  },
};
