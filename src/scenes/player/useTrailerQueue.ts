import { useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { usePageParams } from '@/utils/appNavigation';
import { canAutoplayNextVideo, useCanAutoplay } from '@/components/player/useCanAutoplay';
import { reportTrailerChange, reportTrailerScreenView, reportTrailerPlay } from './trailerEvents';
import { getUpNextIndexes, createTrailerQueue, trailerQueueReducer, getTrailerSource } from './trailerQueue';

export function useTrailerQueue() {
  const params = usePageParams<'Trailer'>();
  const [{ trailers, getTitle }] = useState(() => getTrailerSource(params));
  const [queue, dispatch] = useReducer(
    trailerQueueReducer,
    createTrailerQueue({ length: trailers.length, selectedIndex: params.selectedIndex }),
  );
  // The user got here by tapping a trailer.
  const canAutoplay = useCanAutoplay('Trailers', { wasTapped: true });
  const isNextAutoplayEnabled = useCanAutoplay('Next Video');

  useEffect(reportTrailerScreenView, []);
  // Report again when `isNextAutoplayEnabled` changes, for example because the phone is now on Wi-Fi.
  useEffect(() => reportTrailerPlay(params), [params, isNextAutoplayEnabled]);

  const reportedIndex = useRef(queue.currentIndex);
  useEffect(() => {
    if (reportedIndex.current === queue.currentIndex) return;
    reportedIndex.current = queue.currentIndex;
    reportTrailerChange(trailers[queue.currentIndex].title);
  }, [queue, trailers]);

  const trailer = trailers.at(queue.currentIndex);
  const upNext = useMemo(
    () =>
      getUpNextIndexes(queue).map((index) => ({
        index,
        trailer: trailers[index],
        title: getTitle(trailers[index]),
      })),
    [queue, trailers, getTitle],
  );
  return {
    trailer,
    title: getTitle(trailer),
    upNext,
    ignoresAutoplaySettings: queue.ignoresAutoplaySettings,
    shouldPlay: queue.ignoresAutoplaySettings || canAutoplay,
    playTrailer: (index: number) => dispatch({ type: 'trailerPressed', index }),
    autoplayNext: () => isNextAutoplayEnabled && canAutoplayNextVideo() && dispatch({ type: 'trailerEnded' }),
  };
}
