import type { TrailerParams } from '@/constants/pageParams';
import type { TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { titleId } from '@/utils/title/titleFacts';
import { trailersInOrder } from '@/utils/title/trailers';
import { fromPosition } from '@/utils/values';

type TrailerSource = {
  trailers: TrailerVideoRecord[];
  titleOf(trailer?: TrailerVideoRecord): TitleRecord | undefined;
};

/** Returns what the page plays: the videos of one title, or one trailer for each title in a Home row. */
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
  // `trailersList` is empty if the user taps a card before Home's list of trailers has loaded.
  const title =
    params.movieOrShowData ?? params.item ?? allData.find((candidate) => titleId(candidate) === movieId);
  return { trailers: trailersInOrder(title?.videos_trailers), titleOf: () => title };
}

/** A circular queue. It plays through once, starting at `first`. */
type TrailerQueue = {
  length: number;
  current: number;
  first: number;
  /** Whether to play at once, whatever the autoplay settings say. */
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

/** Returns the positions of all other trailers, in playing order. */
export const placesAfter = ({ length, current }: TrailerQueue): number[] =>
  fromPosition([...Array(length).keys()], current).slice(1);
