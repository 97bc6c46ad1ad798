import type { RankingRow, TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { rotateList } from '@/utils/values';

type PlaylistEntry = TrailerVideoRecord & { isVisible: boolean };

const firstTrailer = (title?: TitleRecord | null): TrailerVideoRecord | undefined =>
  title?.videos_trailers?.[0];

/**
 * Returns the trailer player's parameters after a tap on a title: one trailer per title, starting with the tapped one
 * and wrapping around. The player lists all but the one that is playing.
 */
export function trailerPlaylist(
  tapped: TitleRecord,
  everyRow: readonly RankingRow[],
  shown: readonly TitleRecord[],
) {
  const byAddress = new Map<string | undefined, TrailerVideoRecord>();
  everyRow.forEach(({ movie, show }) => {
    const trailer = firstTrailer(movie) ?? firstTrailer(show);
    if (trailer) byAddress.set(trailer.video_url, trailer);
  });
  const trailers = [...byAddress.values()];

  const own = firstTrailer(tapped);
  const start = trailers.findIndex(({ video_url }) => video_url === own?.video_url);
  // The server's list is in the user's languages, and may lack the title that they tapped.
  const leftOut = own && start < 0 && trailers.length > 0 ? [own] : [];
  const inTurn = [...leftOut, ...rotateList(trailers, Math.max(start, 0))];
  const first = inTurn.at(0);
  const place = first
    ? shown.findLastIndex(({ videos_trailers }) =>
        videos_trailers?.some(({ video_url }) => video_url === first.video_url),
      )
    : -1;
  return {
    trailersList: inTurn.map((trailer): PlaylistEntry => ({ ...trailer, isVisible: trailer !== first })),
    selectedIndex: first ? 0 : -1,
    movieOrShowName: first?.title,
    /** The position of the first trailer's title in `shown`. */
    selectedIndex2: place < 0 ? undefined : place,
  };
}
