import type { RankingRow, TitleRecord, TrailerRecord } from '@/constants/records';

type PlaylistEntry = TrailerRecord & { isVisible: boolean };

const firstTrailer = (title?: TitleRecord | null): TrailerRecord | undefined => title?.videos_trailers?.[0];

/**
 * What the trailer player gets after a tap on a title: one trailer of every title, the tapped one first and the rest
 * in their order round the circle. The player lists all but the one that is running.
 */
export function trailerPlaylist(
  tapped: TitleRecord,
  everyRow: readonly RankingRow[],
  shown: readonly TitleRecord[],
) {
  const byAddress = new Map<string | undefined, TrailerRecord>();
  everyRow.forEach(({ movie, show }) => {
    const trailer = firstTrailer(movie) ?? firstTrailer(show);
    if (trailer) byAddress.set(trailer.video_url, trailer);
  });
  const trailers = [...byAddress.values()];

  const own = firstTrailer(tapped);
  const start = own ? trailers.findIndex(({ video_url }) => video_url === own.video_url) : -1;
  const marked = trailers.map((trailer, place): PlaylistEntry => ({
    ...trailer,
    isVisible: place !== start,
  }));
  const trailersList = start > 0 ? [...marked.slice(start), ...marked.slice(0, start)] : marked;

  const selectedIndex = own ? trailersList.findIndex(({ title }) => title === own.title) : -1;
  const first = trailersList[0];
  const place = first
    ? shown.findLastIndex(({ videos_trailers }) =>
        videos_trailers?.some(({ video_url }) => video_url === first.video_url),
      )
    : -1;
  return {
    trailersList,
    selectedIndex,
    movieOrShowName: trailersList[selectedIndex]?.title,
    /** Where the first trailer's title stands among the shown ones. */
    selectedIndex2: place < 0 ? undefined : place,
  };
}
