import { expect, test } from 'vitest';
import { getUpNextIndexes, createTrailerQueue, trailerQueueReducer, getTrailerSource } from './trailerQueue';

const createTrailer = (video_url: string, order?: number) => ({ video_url, order });

test('plays each trailer once, starting with the selected one', () => {
  let queue = createTrailerQueue({ length: 3, selectedIndex: 1 });
  expect(getUpNextIndexes(queue)).toEqual([2, 0]);
  const played = [queue.currentIndex];
  for (let i = 0; i < 4; i += 1) {
    queue = trailerQueueReducer(queue, { type: 'trailerEnded' });
    played.push(queue.currentIndex);
  }
  expect(played).toEqual([1, 2, 0, 0, 0]);
});

test('queues all other trailers after the user taps one, even those already played', () => {
  const queue = createTrailerQueue({ length: 3, selectedIndex: 1 });
  const queueAfterTap = trailerQueueReducer(queue, { type: 'trailerPressed', index: 2 });
  expect(getUpNextIndexes(queueAfterTap)).toEqual([0, 1]);
});

test.each([-1, 5])(
  'starts with the first trailer if the selected index is out of range: %i',
  (selectedIndex) => expect(createTrailerQueue({ length: 2, selectedIndex }).currentIndex).toBe(0),
);

test('queues nothing if there are no trailers', () =>
  expect(getUpNextIndexes(createTrailerQueue({ length: 0 }))).toEqual([]));

const ferry = {
  _id: 'm1',
  name: 'Night Ferry',
  videos_trailers: [createTrailer('b', 2), createTrailer('a', 1)],
};
const tide = { _id: 'm2', name: 'Low Tide', videos_trailers: [createTrailer('c')] };

test('finds the film or series that each trailer on Home belongs to', () => {
  const home = getTrailerSource({
    movieId: 'm1',
    trailersList: [createTrailer('b'), createTrailer('c')],
    allData: [ferry],
    newData: [{ movie: ferry }, { show: tide }],
  });
  expect(home.trailers.map((trailer) => home.getTitle(trailer)?.name)).toEqual(['Night Ferry', 'Low Tide']);
});

test("sorts a title's own trailers by `order`", () => {
  const sourceWithoutList = getTrailerSource({
    movieId: 'm1',
    trailersList: [],
    allData: [tide, ferry],
    newData: [],
  });
  for (const source of [
    sourceWithoutList,
    getTrailerSource({ item: ferry }),
    getTrailerSource({ movieOrShowData: ferry }),
  ]) {
    expect(source.trailers.map(({ video_url }) => video_url)).toEqual(['a', 'b']);
    expect(source.getTitle(source.trailers[0])).toBe(ferry);
  }
  expect(getTrailerSource({}).trailers).toEqual([]);
});
