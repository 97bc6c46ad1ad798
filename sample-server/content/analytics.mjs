import { BadRequest } from '../http/readRequest.mjs';

const getCounterKey = (headers, body) => `${headers.device_id} ${body.content_type}`;

/** Adds a disliked title to the user's dislikes, which For You leaves out. A like removes it again. */
function updateDislikes(user, { event, details }) {
  const id = details?.title_id;
  if (!id || !/^(movie|show)_(dis)?like$/.test(event)) return;
  const otherDislikes = user.dislikes.filter((other) => other !== id);
  user.dislikes = event.endsWith('_dislike') ? [id, ...otherDislikes] : otherDislikes;
}

export const analyticsRoutes = {
  'POST content/v3/mobile/analytics': ({ body, headers, state }) => {
    if (typeof body?.event !== 'string') throw new BadRequest(400, 'An event needs a name');
    state.analyticsEvents.push(body);
    updateDislikes(state.getUser(headers), body);
    return { message: 'Noted' };
  },

  // Count on how many days a device was used, and how often it opened each type of content. Despite their names,
  // "create" reads a count, and "update" changes it.
  'POST content/v2.1/web/analytics/events/create': ({ body = {}, headers, state }) => {
    if (body.event_type === 'retention_events') {
      const days = state.engagement.get(`${headers.device_id} retention`) ?? 0;
      return { status: true, event: `retention_day_${days + 1}` };
    }
    return { engagement_events_counts: state.engagement.get(getCounterKey(headers, body)) ?? 0 };
  },
  'POST content/v2.1/web/analytics/events/update': ({ body = {}, headers, state }) => {
    if (body.event_type === 'retention_events') {
      const key = `${headers.device_id} retention`;
      state.engagement.set(key, (state.engagement.get(key) ?? 0) + 1);
      return { status: true };
    }
    const count = Number(body.engagement_events_counts);
    if (!Number.isInteger(count)) throw new BadRequest(400, 'engagement_events_counts is not a number');
    state.engagement.set(getCounterKey(headers, body), count);
    return { engagement_events_counts: count };
  },
};
