import type { RankingEntry, TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { rotateList } from '@/utils/values';

type PlaylistEntry = TrailerVideoRecord & { isVisible: boolean };

const getPlaylistTrailer = (title?: TitleRecord | null): TrailerVideoRecord | undefined =>
  title?.videos_trailers?.[0];

/**
 * Returns the trailer player's parameters after a tap on a title. The playlist has one trailer per title, starting with
 * the tapped one. If no trailers have loaded, it's empty, and the player uses the tapped title's own trailers.
 */
export function createPlaylistParams(
  tappedTitle: TitleRecord,
  entries: readonly RankingEntry[],
  visibleTitles: readonly TitleRecord[],
) {
  const trailersByUrl = new Map<string | undefined, TrailerVideoRecord>();
  entries.forEach(({ movie, show }) => {
    const trailer = getPlaylistTrailer(movie) ?? getPlaylistTrailer(show);
    if (trailer) trailersByUrl.set(trailer.video_url, trailer);
  });
  const trailers = [...trailersByUrl.values()];

  const tappedTrailer = getPlaylistTrailer(tappedTitle);
  const startIndex = trailers.findIndex(({ video_url }) => video_url === tappedTrailer?.video_url);
  // The app only loads some of the server's trailers, in the user's languages, so `entries` may lack the tapped one.
  const unlistedTrailers = tappedTrailer && startIndex < 0 && trailers.length > 0 ? [tappedTrailer] : [];
  const playlist = [...unlistedTrailers, ...rotateList(trailers, Math.max(startIndex, 0))];
  const currentTrailer = playlist.at(0);
  const titleIndex = currentTrailer
    ? visibleTitles.findLastIndex(({ videos_trailers }) =>
        videos_trailers?.some(({ video_url }) => video_url === currentTrailer.video_url),
      )
    : -1;
  return {
    trailersList: playlist.map((trailer): PlaylistEntry => ({
      ...trailer,
      isVisible: trailer !== currentTrailer,
    })),
    selectedIndex: currentTrailer ? 0 : -1,
    movieOrShowName: currentTrailer?.title,
    /** The index of the first trailer's title in `visibleTitles`. */
    selectedIndex2: titleIndex < 0 ? undefined : titleIndex,
  };
}
