import { viewerId } from '@/account/currentUser';
import type { PlaybackResponse, PlaybackSource } from '@/constants/records';
import { canOpenLink, openLink } from '@/platform/links';
import { platformName } from '@/platform/platformName';
import { askStore } from '@/store/askStore';
import { store } from '@/store/store';
import { showErrorMessage } from '@/utils/flashMessages';
import { isSinglePiece } from './episodes';
import { readPlayback, UNAVAILABLE, type PartnerPlaybackOutcome } from './playbackAnswer';
import type { TitlePage } from '../titlePage';

/** The title itself, or the present episode of a series. */
export function currentId(page: TitlePage): string | undefined {
  const { titleData, orderedEpisodes, episodeIndex } = page.now();
  return isSinglePiece(titleData) ? titleData.strimzo_id : orderedEpisodes[episodeIndex]?.strimzo_id;
}

type Wanted = { strimzoId?: string; contentType?: string };

/**
 * Asks the partner for the stream of a title or episode. With several requests under way only the newest counts; the
 * others end with nothing.
 */
export function requestPartnerPlayback(
  page: TitlePage,
  { strimzoId = currentId(page), contentType = page.now().titleData.content_type }: Wanted = {},
): Promise<PartnerPlaybackOutcome | undefined> {
  const isNewest = page.playbacks.begin();
  const providerId = page.now().provider?.provider?._id;
  page.tell({ type: 'playbackRequested' });
  const answer = askPartner(page, { strimzoId, contentType }, isNewest).then((outcome) => {
    if (!isNewest()) return undefined;
    page.tell({ type: 'playbackAnswered', outcome, strimzoId: strimzoId ?? '', providerId });
    return outcome;
  });
  page.pendingPlayback = answer;
  return answer;
}

async function askPartner(
  page: TitlePage,
  { strimzoId, contentType = '' }: Wanted,
  isNewest: () => boolean,
): Promise<PartnerPlaybackOutcome> {
  const { provider } = page.now();
  const clientId = viewerId();
  if (!provider || !strimzoId || !clientId) return readPlayback(undefined);

  const { userCurrentCountry } = store.getState().userCurrentCountryReducer;
  const country = (userCurrentCountry && userCurrentCountry.country) || '';
  const request = { activeProvider: provider, strimzoId, contentType, clientId, country };
  let answer: PlaybackResponse | undefined;
  try {
    if (hasPartnerTrailer(provider.provider?.name, contentType)) {
      const { trailers } = await askStore('REQUEST_DOCUBAY_DATA', request);
      if (trailers && isNewest()) page.tell({ type: 'partnerTrailerFound', url: trailers[0]?.video_url });
    }
    answer = await askStore('REQUEST_VIDEOPLAYER_DATA', request);
  } catch {
    // Without an answer the title cannot be played, whatever the reason.
  }
  return readPlayback(answer, provider.provider);
}

const hasPartnerTrailer = (service = '', contentType: string) =>
  contentType === 'documentary' ||
  contentType === 'short_film' ||
  (contentType === 'movie' && service.toLowerCase().includes('docubay'));

/** Leads to the title in the app of its service, or to where that app can be had. */
export async function openPartnerApp(page: TitlePage, links: PlaybackSource[]): Promise<void> {
  const [app, site] = links;
  const link = app?.playback_url ?? '';
  try {
    if (await canOpenLink(link)) {
      await openLink(app.addSeoUrl ? link + titleAppLink(page) : link);
      return;
    }
    const otherWay = platformName() === 'ios' ? app?.appStoreLink : site?.playback_url;
    if (otherWay) await openLink(otherWay);
    else showErrorMessage(UNAVAILABLE);
  } catch {
    showErrorMessage('Unable to Open the link');
  }
}

/** How partner apps name a title of ours. */
function titleAppLink(page: TitlePage): string {
  const { titleData } = page.now();
  const service = page.params().providerId || titleData.where_to_watch?.[0]?.provider?._id;
  return `strimzo://${titleData.content_type}/${service}/${titleData.seo_url}`;
}
