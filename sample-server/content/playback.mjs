import { dayFromToday } from '../catalogue/random.mjs';
import { partnerPath, services } from '../catalogue/services.mjs';
import { sportWithId } from '../catalogue/sports.mjs';
import { seriesWith, titleWithKey } from '../catalogue/titles.mjs';
import { BadRequest } from '../http/readRequest.mjs';

/** Some partners provide a stream, others only a link to their own app. */
const OPENS_OWN_APP = ['ZEE5', 'SonyLIV'];
const DASH_PARTNERS = ['Sun NXT', 'Lionsgate Play'];

const SUBTITLES = [
  { language: 'English', content: '/media/film/english.vtt' },
  { language: 'Hindi', content: '/media/film/hindi.vtt' },
];

const episodeThatIsOut = (id) =>
  seriesWith(id)?.episodes.find(
    ({ strimzo_id, air_date }) => strimzo_id === id && air_date <= dayFromToday(0),
  );

function player({ headers }) {
  const { strimzo_id, provider } = headers;
  const service = services.find((one) => one.id === provider);
  if (!service || !(titleWithKey(strimzo_id) ?? sportWithId(strimzo_id) ?? episodeThatIsOut(strimzo_id))) {
    return { success: false, status: 404, message: 'Content not found', msg: 'Content not found' };
  }
  if (!headers.client_id) {
    return { success: false, status: 406, message: 'Content not allowed for non logged in user' };
  }
  if (OPENS_OWN_APP.includes(service.name)) {
    // The website is for phones without the app.
    const app = { format: 'DEEP_LINK', playback_url: `${service.key}://play/${strimzo_id}` };
    const site = { format: 'DEEP_LINK_WEB', playback_url: partnerPath(service, strimzo_id) };
    return {
      success: true,
      status: 200,
      message: '',
      playback: [{ ...app, appStoreLink: `/store/ios/${service.key}` }, site],
      subtitles: [],
    };
  }
  const dash = DASH_PARTNERS.includes(service.name);
  return {
    success: true,
    status: 200,
    message: '',
    playback: [
      {
        format: dash ? 'VOD_DASH' : 'VOD_HLS',
        playback_url: dash ? '/media/film/manifest.mpd' : '/media/film/master.m3u8',
        keys: [],
      },
    ],
    // HLS streams include their subtitles. For DASH, partners send them separately.
    subtitles: dash ? SUBTITLES : [],
    values: {},
  };
}

const progressOf = ({ state, headers }, id) =>
  state.person(headers).progress.get(id) ?? { progress: 0, duration: 0 };

export const playbackRoutes = {
  'GET content/v4.1/mobile/videoplayer/videoplayer': player,
  'GET content/v2.1/mobile/videoplayer/trailer': ({ headers }) => ({
    trailers: [{ video_url: `/media/trailer.mp4?title=${encodeURIComponent(headers.strimzo_id ?? '')}` }],
  }),
  'POST content/v4.1/web/videoplayer/report': () => ({ message: 'Thank you' }),

  'GET content/v3.1/mobile/mediaprogress': (request) => progressOf(request, request.query.strimzo_id),
  // A series resumes at its last watched episode.
  'GET content/v3.1/mobile/mediaprogress/show-progress': (request) =>
    progressOf(request, request.query.show_id),
  'PUT content/v3.1/mobile/mediaprogress/progress': ({ body, headers, state }) => {
    if (typeof body?.strimzo_id !== 'string') throw new BadRequest(400, 'strimzo_id is needed');
    const { progress } = state.person(headers);
    progress.set(body.strimzo_id, body);
    if (body.show_id) progress.set(body.show_id, body);
    return { message: 'Saved' };
  },
};
