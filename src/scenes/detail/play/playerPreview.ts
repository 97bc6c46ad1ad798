import type { TitleRecord } from '@/constants/records';
import { DOCUBAY_PROVIDER_ID } from '@/utils/knownServices';
import { NO_IMAGE } from '@/utils/imageUrls';
import { findActivePartnerOption } from '@/utils/title/watchOptions';
import { sortTrailers } from '@/utils/title/trailers';

const getFirstImageUrl = ({ posters, photos, images }: TitleRecord) =>
  posters?.[0] || photos?.[0]?.url || images || NO_IMAGE;

const getFirstTrailer = (title: TitleRecord) => sortTrailers(title.videos_trailers)[0];

/** Returns the URL of the image that the player shows until the video's first frame. */
const getPlayerPosterUrl = (title: TitleRecord): string =>
  getFirstTrailer(title)?.thumbnail_url || title.backdrops?.[0]?.url || getFirstImageUrl(title);

/** Returns the URL of the image that is shown in place of the player. */
export const getStillUrl = (title: TitleRecord): string => title.s3_backdrop?.[0] || getFirstImageUrl(title);

/** Returns undefined if the title's service has its own trailers, because `requestPartnerPlayback` requests those. */
const getPlayerTrailerUrl = (title: TitleRecord): string | undefined =>
  findActivePartnerOption(title)?.provider?._id === DOCUBAY_PROVIDER_ID
    ? undefined
    : getFirstTrailer(title)?.video_url;

/** Returns what the player shows before the user plays the title itself. */
export const getPlayerPreview = (title: TitleRecord) => ({
  posterUrl: getPlayerPosterUrl(title),
  trailerUrl: getPlayerTrailerUrl(title),
});
