import { getToday } from '../catalogue/dates.mjs';
import { getWatchPath, services } from '../catalogue/services.mjs';
import { findSportsRecord } from '../catalogue/sports.mjs';
import { findSeriesOfEpisode, findTitle } from '../catalogue/titles.mjs';
import { RequestError } from '../http/readRequest.mjs';

/** Partners that provide a link to their own app instead of a stream. */
const PARTNERS_WITHOUT_STREAM = ['ZEE5', 'SonyLIV'];
const DASH_PARTNERS = ['Sun NXT', 'Lionsgate Play'];

const SUBTITLES = [
  { language: 'English', content: '/media/film/english.vtt' },
  { language: 'Hindi', content: '/media/film/hindi.vtt' },
];

const findReleasedEpisode = (id) =>
  findSeriesOfEpisode(id)?.episodes.find(
    ({ strimzo_id, air_date }) => strimzo_id === id && air_date <= getToday(),
  );

function getPlayback({ headers }) {
  const { strimzo_id, provider } = headers;
  const service = services.find((candidate) => candidate.id === provider);
  if (
    !service ||
    !(findTitle(strimzo_id) ?? findSportsRecord(strimzo_id) ?? findReleasedEpisode(strimzo_id))
  ) {
    return { success: false, status: 404, message: 'Content not found', msg: 'Content not found' };
  }
  if (!headers.client_id) {
    return { success: false, status: 406, message: 'Content not allowed for non logged in user' };
  }
  if (PARTNERS_WITHOUT_STREAM.includes(service.name)) {
    // If the partner's app isn't installed, iPhones open its App Store page, and other devices open the website.
    const appLink = { format: 'DEEP_LINK', playback_url: `${service.key}://play/${strimzo_id}` };
    const siteLink = { format: 'DEEP_LINK_WEB', playback_url: getWatchPath(service, strimzo_id) };
    return {
      success: true,
      status: 200,
      message: '',
      playback: [{ ...appLink, appStoreLink: `/store/ios/${service.key}` }, siteLink],
      subtitles: [],
    };
  }
  const isDash = DASH_PARTNERS.includes(service.name);
  return {
    success: true,
    status: 200,
    message: '',
    playback: [
      {
        format: isDash ? 'VOD_DASH' : 'VOD_HLS',
        playback_url: isDash ? '/media/film/manifest.mpd' : '/media/film/master.m3u8',
        keys: [],
      },
    ],
    // HLS streams include their subtitles, but partners with DASH streams send them separately.
    subtitles: isDash ? SUBTITLES : [],
    values: {},
  };
}

const getProgress = ({ state, headers }, id) =>
  state.getUser(headers).progress.get(id) ?? { progress: 0, duration: 0 };

export const playbackRoutes = {
  'GET content/v4.1/mobile/videoplayer/videoplayer': getPlayback,
  'GET content/v2.1/mobile/videoplayer/trailer': ({ headers }) => ({
    trailers: [{ video_url: `/media/trailer.mp4?title=${encodeURIComponent(headers.strimzo_id ?? '')}` }],
  }),
  'POST content/v4.1/web/videoplayer/report': () => ({ message: 'Thank you' }),

  'GET content/v3.1/mobile/mediaprogress': (request) => getProgress(request, request.query.strimzo_id),
  // Returns the progress of the episode that was watched last.
  'GET content/v3.1/mobile/mediaprogress/show-progress': (request) =>
    getProgress(request, request.query.show_id),
  'PUT content/v3.1/mobile/mediaprogress/progress': ({ body, headers, state }) => {
    if (typeof body?.strimzo_id !== 'string') throw new RequestError(400, 'strimzo_id is needed');
    const { progress } = state.getUser(headers);
    progress.set(body.strimzo_id, body);
    if (body.show_id) progress.set(body.show_id, body);
    return { message: 'Saved' };
  },
};
