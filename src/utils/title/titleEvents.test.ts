import { expect, test } from 'vitest';
import {
  checkTitleClickEventActionLength,
  checkTitleClickEventLabelLength,
  getEventName,
} from './titleEvents';

test.each([
  ['web-series', 'hide', 'show_hide'],
  ['documentary', 'like', 'movie_like'],
  ['tv-shows', 'movie_trailer_play', 'show_trailer_play'],
  ['show', 'unhide', 'show_like'],
])('reports $1 as $2 for a title of type $0', (content_type, eventType, name) =>
  expect(getEventName({ content_type }, eventType)).toBe(name),
);

test('reports a title without a content type as a film', () =>
  expect(getEventName({}, 'dislike')).toBe('movie_dislike'));

const NAME = 'The very long name of a film that never seems to come to its end';
const title = { content_type: 'movie' };

test('keeps the event path of a title click if it is short enough', () =>
  expect(checkTitleClickEventActionLength('/movie/Short/home', title, 'home')).toBe('/movie/Short/home'));

test('shortens the name if the event path of a title click is too long', () => {
  const action = `/movie/${NAME}/home/trending/row/one/two/three`;
  expect(action.length).toBeGreaterThan(99);
  expect(checkTitleClickEventActionLength(action, title, 'home')).toBe(
    '/movie/The very long name of a f/home',
  );
});

test('also shortens the end of the event path if a shorter name is not enough', () => {
  const action = `/movie/${NAME}/0123456789-abcdefghij/row/one/two`;
  expect(checkTitleClickEventActionLength(action, title, 't'.repeat(90))).toBe(
    '/movie/The very long name of a f/0123456789-',
  );
});

test('shortens the details if the event label of a title click is too long', () => {
  const label = `/Home/${NAME}/${'x'.repeat(40)}`;
  expect(checkTitleClickEventLabelLength(label, title, 'tail', 'Home')).toBe(
    `/Home/${NAME.slice(0, -10)}/tail`,
  );
});
