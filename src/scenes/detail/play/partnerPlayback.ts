import { viewerId } from '@/account/currentUser';
import { playbackRequest } from '@/components/player/playbackRequest';
import type { PlaybackResponse } from '@/constants/records';
import { askStore } from '@/store/askStore';
import { hasPartnerTrailer } from '@/store/requests/titleRequests';
import { noteCaught, otherwise } from '@/utils/caught';
import { isAhead } from '@/utils/dates';
import { isSinglePiece } from './episodes';
import { showingOn } from './playability';
import { readPlayback, type PartnerPlaybackOutcome } from './playbackAnswer';
import type { TitlePage } from '../titlePage';

/** Returns the ID of the title or, for a series, of the current episode. */
export function currentId(page: TitlePage): string | undefined {
  const { titleData, orderedEpisodes, episodeIndex } = page.now();
  return isSinglePiece(titleData) ? titleData.strimzo_id : orderedEpisodes[episodeIndex]?.strimzo_id;
}

type Wanted = { strimzoId?: string; contentType?: string };

/**
 * Requests the stream of a title or episode from the partner. Only the newest request counts. The others resolve to
 * undefined.
 */
export function requestPartnerPlayback(
  page: TitlePage,
  { strimzoId = currentId(page), contentType = page.now().titleData.content_type }: Wanted = {},
): Promise<PartnerPlaybackOutcome | undefined> {
  const isNewest = page.playbacks.begin();
  page.tell({ type: 'playbackRequested' });
  const answer = askPartner(page, { strimzoId, contentType }, isNewest).then((outcome) => {
    if (!isNewest()) return undefined;
    const isRefusal = outcome.kind === 'refused' || outcome.kind === 'signIn';
    page.partnerAnswer = { about: strimzoId, at: Date.now(), isRefusal };
    page.tell({ type: 'playbackAnswered', outcome, strimzoId: strimzoId ?? '' });
    return outcome;
  });
  page.pendingPlayback = answer;
  return answer;
}

/** Many services show an episode before its air date. Only they know whether they already have the next one. */
export async function lookForEarlyEpisode(page: TitlePage, index: number): Promise<void> {
  const { strimzo_id: id, air_date } = page.now().orderedEpisodes[index + 1] ?? {};
  if (!id || !isAhead(air_date) || page.now().earlyIds.includes(id)) return;
  const isNewest = page.loads.current();
  const { kind } = await askPartner(page, { strimzoId: id, contentType: 'show' }, isNewest);
  if (isNewest() && kind === 'stream') page.tell({ type: 'earlyEpisodeFound', id });
}

async function askPartner(
  page: TitlePage,
  { strimzoId, contentType = '' }: Wanted,
  isNewest: () => boolean,
): Promise<PartnerPlaybackOutcome> {
  const provider = showingOn(page.now());
  if (!provider || !strimzoId || !viewerId()) return readPlayback(undefined);

  const request = playbackRequest(provider, { strimzo_id: strimzoId, content_type: contentType });
  let answer: PlaybackResponse | undefined;
  try {
    if (hasPartnerTrailer(request)) {
      // The title plays even without its trailer.
      const found = await askStore('REQUEST_DOCUBAY_DATA', request).catch(otherwise(undefined));
      if (found?.trailers && isNewest())
        page.tell({ type: 'partnerTrailerFound', url: found.trailers[0]?.video_url });
    }
    answer = await askStore('REQUEST_VIDEOPLAYER_DATA', request);
  } catch (error) {
    noteCaught(error);
    // Without an answer the title cannot be played, whatever the reason.
  }
  return readPlayback(answer, provider.provider);
}

/** Returns our link to a title, for partner apps whose own link only opens their home page. */
export function titleAppLink(page: TitlePage): string {
  const { titleData } = page.now();
  const service = page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id;
  return `strimzo://${titleData.content_type}/${service}/${titleData.seo_url}`;
}
