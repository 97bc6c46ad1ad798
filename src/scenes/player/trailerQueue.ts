import type { TrailerParams } from '@/constants/pageParams';
import type { TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { titleId } from '@/utils/title/titleFacts';
import { trailersInOrder } from '@/utils/title/trailers';
import { fromPosition } from '@/utils/values';

type TrailerSource = {
  trailers: TrailerVideoRecord[];
  titleOf(trailer?: TrailerVideoRecord): TitleRecord | undefined;
};

/** What the page plays: the videos of one title, or one trailer of each title of a row on Home. */
export function trailerSource(params: TrailerParams): TrailerSource {
  const { trailersList = [], newData = [], allData = [], movieId } = params;
  if (trailersList.length) {
    const titles = [...allData, ...newData.map(({ movie, show }) => movie ?? show)];
    return {
      trailers: trailersList,
      titleOf: (trailer) =>
        titles.findLast((title) =>
          title?.videos_trailers?.some(({ video_url }) => video_url === trailer?.video_url),
        ),
    };
  }
  // Home's own list is not there yet when somebody is very quick.
  const title =
    params.movieOrShowData ?? params.item ?? allData.find((candidate) => titleId(candidate) === movieId);
  return { trailers: trailersInOrder(title?.videos_trailers), titleOf: () => title };
}

/** The trailers lie in a ring. It is played round once, from where somebody began. */
type TrailerQueue = {
  length: number;
  current: number;
  first: number;
  /** Somebody wants to see it now, whatever the settings say about videos that start by themselves. */
  isWanted: boolean;
};

type TrailerQueueEvent = { type: 'rowTapped'; place: number } | { type: 'trailerEnded' };

export const startQueue = (length: number, selectedIndex = 0): TrailerQueue => {
  const first = selectedIndex >= 0 && selectedIndex < length ? selectedIndex : 0;
  return { length, current: first, first, isWanted: false };
};

export function trailerQueueAfter(queue: TrailerQueue, event: TrailerQueueEvent): TrailerQueue {
  switch (event.type) {
    case 'rowTapped':
      return { ...queue, current: event.place, first: event.place, isWanted: true };
    case 'trailerEnded': {
      const next = (queue.current + 1) % queue.length;
      return next === queue.first ? queue : { ...queue, current: next, isWanted: true };
    }
  }
}

/** The places of all other trailers, in the order in which they follow. */
export const placesAfter = ({ length, current }: TrailerQueue): number[] =>
  fromPosition([...Array(length).keys()], current).slice(1);
