import { useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { usePageParams } from '@/utils/appNavigation';
import { canAutoplayNextVideo, useAutoplay } from '@/components/player/useAutoplay';
import { reportNextTrailer, reportOpening, reportTrailerPlay } from './trailerEvents';
import {
  getUpcomingIndexes,
  createTrailerQueue,
  trailerQueueReducer,
  getTrailerSource,
} from './trailerQueue';

/** Manages which trailer is playing, which ones are next, and when to move on to them. */
export function useTrailerQueue() {
  const params = usePageParams<'Trailer'>();
  const [{ trailers, titleOf }] = useState(() => getTrailerSource(params));
  const [queue, dispatch] = useReducer(
    trailerQueueReducer,
    createTrailerQueue(trailers.length, params.selectedIndex),
  );
  // The user got here by tapping a trailer.
  const startsByItself = useAutoplay('Trailers', true);
  const movesOn = useAutoplay('Next Video');

  useEffect(reportOpening, []);
  useEffect(() => reportTrailerPlay(params), [params, movesOn]);

  const reported = useRef(queue.current);
  useEffect(() => {
    if (reported.current === queue.current) return;
    reported.current = queue.current;
    reportNextTrailer(trailers[queue.current].title);
  }, [queue, trailers]);

  const trailer = trailers.at(queue.current);
  const upNext = useMemo(
    () =>
      getUpcomingIndexes(queue).map((place) => ({
        place,
        trailer: trailers[place],
        title: titleOf(trailers[place]),
      })),
    [queue, trailers, titleOf],
  );
  return {
    trailer,
    title: titleOf(trailer),
    upNext,
    isWanted: queue.shouldPlay,
    plays: queue.shouldPlay || startsByItself,
    playFrom: (index: number) => dispatch({ type: 'rowTapped', index }),
    goOn: () => movesOn && canAutoplayNextVideo() && dispatch({ type: 'trailerEnded' }),
  };
}
