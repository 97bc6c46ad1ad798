import type { TitleRecord } from '@/constants/records';
import { SENDS_OWN_TRAILERS } from '@/utils/knownServices';
import { NO_PICTURE } from '@/utils/pictures';
import { partnerShowing } from '@/utils/title/showings';
import { trailersInOrder } from '@/utils/title/trailers';

const firstPicture = ({ posters, photos, images }: TitleRecord) =>
  posters?.[0] || photos?.[0]?.url || images || NO_PICTURE;

const firstTrailer = (title: TitleRecord) => trailersInOrder(title.videos_trailers)[0];

/** Returns the picture that the player shows until a video has its first frame. */
const getPlayerPoster = (title: TitleRecord): string =>
  firstTrailer(title)?.thumbnail_url || title.backdrops?.[0]?.url || firstPicture(title);

/** Returns the picture that is shown in place of the player. */
export const getStill = (title: TitleRecord): string => title.s3_backdrop?.[0] || firstPicture(title);

const getPlayerTrailer = (title: TitleRecord): string | undefined =>
  partnerShowing(title)?.provider?._id === SENDS_OWN_TRAILERS ? undefined : firstTrailer(title)?.video_url;

/** Returns what the player shows before the user plays the title itself. */
export const playerPictures = (title: TitleRecord) => ({
  posterUrl: getPlayerPoster(title),
  trailerUrl: getPlayerTrailer(title),
});
