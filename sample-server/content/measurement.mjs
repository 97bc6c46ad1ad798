import { BadRequest } from '../http/readRequest.mjs';

/** The key for how often a device has opened a type of content. "create" reads the count, "update" writes the next. */
const counterKey = (headers, body) => `${headers.device_id} ${body.content_type}`;

/** The recommendation engine learns from these events what the user dislikes. */
function noteOpinion(person, { event, details }) {
  const id = details?.title_id;
  if (!id || !/^(movie|show)_(dis)?like$/.test(event)) return;
  const others = person.dislikes.filter((other) => other !== id);
  person.dislikes = event.endsWith('_dislike') ? [id, ...others] : others;
}

export const measurementRoutes = {
  'POST content/v3/mobile/analytics': ({ body, headers, state }) => {
    if (typeof body?.event !== 'string') throw new BadRequest(400, 'An event needs a name');
    state.analytics.push(body);
    noteOpinion(state.person(headers), body);
    return { message: 'Noted' };
  },

  'POST content/v2.1/web/analytics/events/create': ({ body = {}, headers, state }) => {
    if (body.event_type === 'retention_events') {
      const days = state.engagement.get(`${headers.device_id} retention`) ?? 0;
      return { status: true, event: `retention_day_${days + 1}` };
    }
    return { engagement_events_counts: state.engagement.get(counterKey(headers, body)) ?? 0 };
  },
  'POST content/v2.1/web/analytics/events/update': ({ body = {}, headers, state }) => {
    if (body.event_type === 'retention_events') {
      const key = `${headers.device_id} retention`;
      state.engagement.set(key, (state.engagement.get(key) ?? 0) + 1);
      return { status: true };
    }
    const count = Number(body.engagement_events_counts);
    if (!Number.isInteger(count)) throw new BadRequest(400, 'engagement_events_counts is not a number');
    state.engagement.set(counterKey(headers, body), count);
    return { engagement_events_counts: count };
  },
};
