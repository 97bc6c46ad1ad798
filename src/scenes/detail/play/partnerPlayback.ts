import { getPlaybackUserId } from '@/account/currentUser';
import { createPlaybackRequest } from '@/components/player/playbackRequest';
import type { PlaybackResponse } from '@/constants/records';
import { dispatchRequest } from '@/store/dispatchRequest';
import { hasDocubayTrailer } from '@/store/requests/titleRequests';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { isInFuture } from '@/utils/dates';
import { isSingleVideo } from './episodes';
import { getPlayableWatchOption } from './playability';
import { parsePlaybackResponse, type PartnerPlaybackOutcome } from './playbackOutcome';
import type { TitlePage } from '../titlePage';

/** Returns the ID of the title or, for a series, of the current episode. */
export function getCurrentStrimzoId(page: TitlePage): string | undefined {
  const { titleData, orderedEpisodes, episodeIndex } = page.getState();
  return isSingleVideo(titleData) ? titleData.strimzo_id : orderedEpisodes[episodeIndex]?.strimzo_id;
}

type PlaybackTarget = { strimzoId?: string; contentType?: string };

/**
 * Requests the stream of a title or episode from the partner. Only the newest request updates the page. Earlier ones
 * resolve to undefined.
 */
export function requestPartnerPlayback(
  page: TitlePage,
  {
    strimzoId = getCurrentStrimzoId(page),
    contentType = page.getState().titleData.content_type,
  }: PlaybackTarget = {},
): Promise<PartnerPlaybackOutcome | undefined> {
  const isLatest = page.playbackTracker.start();
  page.dispatch({ type: 'streamRequested' });
  const pendingOutcome = fetchPlaybackOutcome(page, { strimzoId, contentType }, isLatest).then((outcome) => {
    if (!isLatest()) return undefined;
    const isRefusal = outcome.kind === 'refused' || outcome.kind === 'signIn';
    page.partnerResponse = { strimzoId, receivedAt: Date.now(), isRefusal };
    page.dispatch({ type: 'playbackOutcomeArrived', outcome, strimzoId: strimzoId ?? '' });
    return outcome;
  });
  page.latestStreamRequest = pendingOutcome;
  return pendingOutcome;
}

/** Checks whether the next episode is already available. Many partners release episodes before their air date. */
export async function checkForEarlyNextEpisode(page: TitlePage, index: number): Promise<void> {
  const { strimzo_id: id, air_date } = page.getState().orderedEpisodes[index + 1] ?? {};
  if (!id || !isInFuture(air_date) || page.getState().earlyEpisodeIds.includes(id)) return;
  const isLatest = page.loadTracker.createLatestCheck();
  const { kind } = await fetchPlaybackOutcome(page, { strimzoId: id, contentType: 'show' }, isLatest);
  if (isLatest() && kind === 'stream') page.dispatch({ type: 'earlyEpisodeFound', id });
}

async function fetchPlaybackOutcome(
  page: TitlePage,
  { strimzoId, contentType = '' }: PlaybackTarget,
  isLatest: () => boolean,
): Promise<PartnerPlaybackOutcome> {
  const watchOption = getPlayableWatchOption(page.getState());
  if (!watchOption || !strimzoId || !getPlaybackUserId()) return parsePlaybackResponse(undefined);

  const request = createPlaybackRequest(watchOption, { strimzo_id: strimzoId, content_type: contentType });
  let response: PlaybackResponse | undefined;
  try {
    if (hasDocubayTrailer(request)) {
      // The title plays even without its trailer.
      const trailerResponse = await dispatchRequest('REQUEST_DOCUBAY_DATA', request).catch(
        fallbackTo(undefined),
      );
      if (trailerResponse?.trailers && isLatest())
        page.dispatch({ type: 'partnerTrailerFound', url: trailerResponse.trailers[0]?.video_url });
    }
    response = await dispatchRequest('REQUEST_VIDEOPLAYER_DATA', request);
  } catch (error) {
    logIfBug(error);
    // Without a response, the title can't be played, whatever the reason.
  }
  return parsePlaybackResponse(response, watchOption.provider);
}

/** Returns our link to the title. `openPartnerApp` appends it to links that only open the partner's home page. */
export function titleAppLink(page: TitlePage): string {
  const { titleData } = page.getState();
  const providerId = page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id;
  return `strimzo://${titleData.content_type}/${providerId}/${titleData.seo_url}`;
}
