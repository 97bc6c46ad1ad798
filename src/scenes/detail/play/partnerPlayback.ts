import { viewerId } from '@/account/currentUser';
import { playbackRequest } from '@/components/player/playbackRequest';
import type { PlaybackResponse } from '@/constants/records';
import { dispatchRequest } from '@/store/dispatchRequest';
import { hasPartnerTrailer } from '@/store/requests/titleRequests';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { isInFuture } from '@/utils/dates';
import { isSingleVideo } from './episodes';
import { getPlayableShowing } from './playability';
import { parsePlaybackAnswer, type PartnerPlaybackOutcome } from './playbackAnswer';
import type { TitlePage } from '../titlePage';

/** Returns the ID of the title or, for a series, of the current episode. */
export function currentVideoId(page: TitlePage): string | undefined {
  const { titleData, orderedEpisodes, episodeIndex } = page.getState();
  return isSingleVideo(titleData) ? titleData.strimzo_id : orderedEpisodes[episodeIndex]?.strimzo_id;
}

type PlaybackTarget = { strimzoId?: string; contentType?: string };

/**
 * Requests the stream of a title or episode from the partner. Only the newest request counts. The others resolve to
 * undefined.
 */
export function requestPartnerPlayback(
  page: TitlePage,
  {
    strimzoId = currentVideoId(page),
    contentType = page.getState().titleData.content_type,
  }: PlaybackTarget = {},
): Promise<PartnerPlaybackOutcome | undefined> {
  const isNewest = page.playbacks.begin();
  page.dispatch({ type: 'playbackRequested' });
  const answer = fetchPartnerPlayback(page, { strimzoId, contentType }, isNewest).then((outcome) => {
    if (!isNewest()) return undefined;
    const isRefusal = outcome.kind === 'refused' || outcome.kind === 'signIn';
    page.partnerAnswer = { about: strimzoId, at: Date.now(), isRefusal };
    page.dispatch({ type: 'playbackAnswered', outcome, strimzoId: strimzoId ?? '' });
    return outcome;
  });
  page.pendingPlayback = answer;
  return answer;
}

/** Many services show an episode before its air date. Only they know whether they already have the next one. */
export async function lookForEarlyEpisode(page: TitlePage, index: number): Promise<void> {
  const { strimzo_id: id, air_date } = page.getState().orderedEpisodes[index + 1] ?? {};
  if (!id || !isInFuture(air_date) || page.getState().earlyEpisodeIds.includes(id)) return;
  const isNewest = page.loads.current();
  const { kind } = await fetchPartnerPlayback(page, { strimzoId: id, contentType: 'show' }, isNewest);
  if (isNewest() && kind === 'stream') page.dispatch({ type: 'earlyEpisodeFound', id });
}

async function fetchPartnerPlayback(
  page: TitlePage,
  { strimzoId, contentType = '' }: PlaybackTarget,
  isNewest: () => boolean,
): Promise<PartnerPlaybackOutcome> {
  const provider = getPlayableShowing(page.getState());
  if (!provider || !strimzoId || !viewerId()) return parsePlaybackAnswer(undefined);

  const request = playbackRequest(provider, { strimzo_id: strimzoId, content_type: contentType });
  let answer: PlaybackResponse | undefined;
  try {
    if (hasPartnerTrailer(request)) {
      // The title plays even without its trailer.
      const found = await dispatchRequest('REQUEST_DOCUBAY_DATA', request).catch(fallbackTo(undefined));
      if (found?.trailers && isNewest())
        page.dispatch({ type: 'partnerTrailerFound', url: found.trailers[0]?.video_url });
    }
    answer = await dispatchRequest('REQUEST_VIDEOPLAYER_DATA', request);
  } catch (error) {
    logIfBug(error);
    // Without an answer the title cannot be played, whatever the reason.
  }
  return parsePlaybackAnswer(answer, provider.provider);
}

/** Returns our link to a title, for partner apps whose own link only opens their home page. */
export function titleAppLink(page: TitlePage): string {
  const { titleData } = page.getState();
  const service = page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id;
  return `strimzo://${titleData.content_type}/${service}/${titleData.seo_url}`;
}
