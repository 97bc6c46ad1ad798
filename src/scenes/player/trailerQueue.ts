import type { TrailerParams } from '@/constants/pageParams';
import type { TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { getTitleId } from '@/utils/title/titleFacts';
import { sortTrailers } from '@/utils/title/trailers';
import { rotateList } from '@/utils/values';

type TrailerSource = {
  trailers: TrailerVideoRecord[];
  getTitle(trailer?: TrailerVideoRecord): TitleRecord | undefined;
};

/** Returns what the page plays: the videos of one title, or Home's list with one trailer for each title. */
export function getTrailerSource(params: TrailerParams): TrailerSource {
  const { trailersList = [], newData = [], allData = [], movieId } = params;
  if (trailersList.length) {
    // Titles in `newData` come last, so that `findLast` prefers them.
    const titles = [...allData, ...newData.map(({ movie, show }) => movie ?? show)];
    return {
      trailers: trailersList,
      getTitle: (trailer) =>
        titles.findLast((title) =>
          title?.videos_trailers?.some(({ video_url }) => video_url === trailer?.video_url),
        ),
    };
  }
  // From Home, `trailersList` is empty if the user taps a card before the list of trailers has loaded.
  const title =
    params.movieOrShowData ?? params.item ?? allData.find((candidate) => getTitleId(candidate) === movieId);
  return { trailers: sortTrailers(title?.videos_trailers), getTitle: () => title };
}

/** A circular playlist that plays once, starting at `firstIndex`. */
type TrailerQueue = {
  length: number;
  currentIndex: number;
  firstIndex: number;
  /** Whether the current trailer plays regardless of the autoplay settings. */
  ignoresAutoplaySettings: boolean;
};

type TrailerQueueEvent = { type: 'trailerPressed'; index: number } | { type: 'trailerEnded' };

type TrailerQueueOptions = { length: number; selectedIndex?: number };

export const createTrailerQueue = ({ length, selectedIndex = 0 }: TrailerQueueOptions): TrailerQueue => {
  const firstIndex = selectedIndex >= 0 && selectedIndex < length ? selectedIndex : 0;
  return { length, currentIndex: firstIndex, firstIndex, ignoresAutoplaySettings: false };
};

export function trailerQueueReducer(queue: TrailerQueue, event: TrailerQueueEvent): TrailerQueue {
  switch (event.type) {
    case 'trailerPressed':
      return { ...queue, currentIndex: event.index, firstIndex: event.index, ignoresAutoplaySettings: true };
    case 'trailerEnded': {
      const nextIndex = (queue.currentIndex + 1) % queue.length;
      return nextIndex === queue.firstIndex
        ? queue
        : { ...queue, currentIndex: nextIndex, ignoresAutoplaySettings: true };
    }
  }
}

/** Returns the indexes of all other trailers, even those already played, starting after the current one. */
export const getUpNextIndexes = ({ length, currentIndex }: TrailerQueue): number[] =>
  rotateList([...Array(length).keys()], currentIndex).slice(1);
