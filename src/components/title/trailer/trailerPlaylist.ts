import type { RankingRow, TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { fromPosition } from '@/utils/values';

type PlaylistEntry = TrailerVideoRecord & { isVisible: boolean };

const firstTrailer = (title?: TitleRecord | null): TrailerVideoRecord | undefined =>
  title?.videos_trailers?.[0];

/**
 * What the trailer player gets after a tap on a title: one trailer of every title, the tapped one first and the rest
 * in their order round the circle. The player lists all but the one that is running.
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
  // The server's list is in the person's languages, and may leave out the title that they have tapped.
  const leftOut = own && start < 0 && trailers.length > 0 ? [own] : [];
  const inTurn = [...leftOut, ...fromPosition(trailers, Math.max(start, 0))];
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
    /** Where the first trailer's title stands among the shown ones. */
    selectedIndex2: place < 0 ? undefined : place,
  };
}
