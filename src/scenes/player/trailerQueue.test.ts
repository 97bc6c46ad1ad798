import { expect, test } from 'vitest';
import {
  getUpcomingIndexes,
  createTrailerQueue,
  trailerQueueReducer,
  getTrailerSource,
} from './trailerQueue';

const play = (video_url: string, order?: number) => ({ video_url, order });

test('plays the whole queue once, starting with the selected trailer', () => {
  let queue = createTrailerQueue(3, 1);
  expect(getUpcomingIndexes(queue)).toEqual([2, 0]);
  const played = [queue.current];
  for (let end = 0; end < 4; end += 1) {
    queue = trailerQueueReducer(queue, { type: 'trailerEnded' });
    played.push(queue.current);
  }
  expect(played).toEqual([1, 2, 0, 0, 0]);

  queue = trailerQueueReducer(queue, { type: 'rowTapped', index: 2 });
  expect(getUpcomingIndexes(queue)).toEqual([0, 1]);
});

test('starts at the beginning if the position is outside the list', () => {
  expect(createTrailerQueue(2, -1).current).toBe(0);
  expect(createTrailerQueue(2, 5).current).toBe(0);
  expect(getUpcomingIndexes(createTrailerQueue(0, 0))).toEqual([]);
});

test("finds the title of each trailer from Home, and plays a single title's videos in order", () => {
  const ferry = { _id: 'm1', name: 'Night Ferry', videos_trailers: [play('b', 2), play('a', 1)] };
  const tide = { _id: 'm2', name: 'Low Tide', videos_trailers: [play('c')] };
  const home = getTrailerSource({
    movieId: 'm1',
    trailersList: [play('b'), play('c')],
    allData: [ferry],
    newData: [{ movie: ferry }, { show: tide }],
  });
  expect(home.trailers.map((trailer) => home.titleOf(trailer)?.name)).toEqual(['Night Ferry', 'Low Tide']);

  const early = getTrailerSource({ movieId: 'm1', trailersList: [], allData: [tide, ferry], newData: [] });
  for (const source of [
    early,
    getTrailerSource({ item: ferry }),
    getTrailerSource({ movieOrShowData: ferry }),
  ]) {
    expect(source.trailers.map(({ video_url }) => video_url)).toEqual(['a', 'b']);
    expect(source.titleOf(source.trailers[0])).toBe(ferry);
  }
  expect(getTrailerSource({}).trailers).toEqual([]);
});
