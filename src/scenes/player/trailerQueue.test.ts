import { expect, test } from 'vitest';
import { placesAfter, startQueue, trailerQueueAfter, trailerSource } from './trailerQueue';

const play = (video_url: string, order?: number) => ({ video_url, order });

test('plays the whole queue once, starting with the selected trailer', () => {
  let queue = startQueue(3, 1);
  expect(placesAfter(queue)).toEqual([2, 0]);
  const played = [queue.current];
  for (let end = 0; end < 4; end += 1) {
    queue = trailerQueueAfter(queue, { type: 'trailerEnded' });
    played.push(queue.current);
  }
  expect(played).toEqual([1, 2, 0, 0, 0]);

  queue = trailerQueueAfter(queue, { type: 'rowTapped', place: 2 });
  expect(placesAfter(queue)).toEqual([0, 1]);
});

test('starts at the beginning if the position is outside the list', () => {
  expect(startQueue(2, -1).current).toBe(0);
  expect(startQueue(2, 5).current).toBe(0);
  expect(placesAfter(startQueue(0, 0))).toEqual([]);
});

test("finds the title of each trailer from Home, and plays a single title's videos in order", () => {
  const ferry = { _id: 'm1', name: 'Night Ferry', videos_trailers: [play('b', 2), play('a', 1)] };
  const tide = { _id: 'm2', name: 'Low Tide', videos_trailers: [play('c')] };
  const home = trailerSource({
    movieId: 'm1',
    trailersList: [play('b'), play('c')],
    allData: [ferry],
    newData: [{ movie: ferry }, { show: tide }],
  });
  expect(home.trailers.map((trailer) => home.titleOf(trailer)?.name)).toEqual(['Night Ferry', 'Low Tide']);

  const early = trailerSource({ movieId: 'm1', trailersList: [], allData: [tide, ferry], newData: [] });
  for (const source of [early, trailerSource({ item: ferry }), trailerSource({ movieOrShowData: ferry })]) {
    expect(source.trailers.map(({ video_url }) => video_url)).toEqual(['a', 'b']);
    expect(source.titleOf(source.trailers[0])).toBe(ferry);
  }
  expect(trailerSource({}).trailers).toEqual([]);
});
