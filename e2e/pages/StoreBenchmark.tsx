import { useEffect, useState } from 'react';
import { Text } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';

let titleCount = 0;
const createTitles = (length: number): TitleRecord[] =>
  Array.from({ length }, () => {
    titleCount += 1;
    return {
      _id: `${titleCount}`,
      strimzo_id: `s${titleCount}`,
      name: `Film ${titleCount}`,
      content_type: 'movie',
      posters: [`/posters/${titleCount}.webp`],
      genres: [{ _id: 'g1', name: 'Drama' }],
      where_to_watch: [{ _id: `w${titleCount}`, provider: { _id: 'p1', name: 'Lumen' }, price: 0 }],
      full_synopsis: 'Two sisters open a tea stall at the end of the railway line. '.repeat(8),
    };
  });

/** Adds 2,000 titles to the stores, distributed like those of a heavy user. */
function fillStores() {
  dispatchBoth('FETCH_RECOMMENDATIONS_SUCCESS', { response: { result: createTitles(1000), nextPage: 2 } });
  dispatchBoth('FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS', {
    response: { movies: createTitles(300) },
  });
  for (let section = 0; section < 20; section += 1)
    actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section: `widget${section}`, data: createTitles(15) });
  createTitles(200).forEach((title) => dispatchBoth('ADD_TO_WATCHLIST', title));
  createTitles(200).forEach((title) => dispatchBoth('LIKE_MOVIE', title));
}

const EVENTS = {
  like: () => dispatchBoth('LIKE_MOVIE', createTitles(1)[0]),
  'page of a feed': () =>
    dispatchBoth('FETCH_MORE_RECOMMENDATIONS_SUCCESS', { response: { result: createTitles(10) } }),
  'refine toggle': () =>
    dispatchBoth('FILTER_GENRES', { pageName: 'ForYou', item: { _id: `g${titleCount}` } }),
};

const RUNS = 31;
function measureMedianTime(event: () => void): number {
  const times = Array.from({ length: RUNS }, () => {
    const start = performance.now();
    event();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[(RUNS - 1) / 2];
}

/** Shows how many milliseconds the stores take to handle each event. */
export function App() {
  const [timesJson, setTimesJson] = useState('');
  useEffect(() => {
    fillStores();
    const measure = () =>
      setTimesJson(
        JSON.stringify(Object.entries(EVENTS).map(([name, event]) => [name, measureMedianTime(event)])),
      );
    // Wait until the lists are saved on the device, as they usually are when a user likes a title.
    const timer = setTimeout(measure, 1000);
    return () => clearTimeout(timer);
  }, []);
  return <Text testID="times">{timesJson}</Text>;
}
