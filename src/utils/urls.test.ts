import { expect, test } from 'vitest';
import { isValidURL, matchYoutubeURL } from './urls';

test.each([
  ['https://www.youtube.com/watch?v=abcdefghijk&t=4', 'abcdefghijk'],
  ['https://youtu.be/abcdefghijk?si=x', 'abcdefghijk'],
  ['https://www.youtube.com/embed/abcdefghijk#end', 'abcdefghijk'],
  ['https://www.youtube.com/v/abcdefghijk', 'abcdefghijk'],
  ['https://youtube.com/shorts/abcdefghijk?feature=share', 'abcdefghijk'],
  ['https://www.youtube.com/live/abcdefghijk/', 'abcdefghijk'],
  ['https://m.youtube.com/watch?app=desktop&v=abcdefghijk', 'abcdefghijk'],
  ['https://music.youtube.com/watch?list=PLabcdefghijk&v=abcdefghijk', 'abcdefghijk'],
  ['//www.youtube-nocookie.com/embed/abcdefghijk', 'abcdefghijk'],
])('finds the video ID in %s', (url, id) => expect(matchYoutubeURL(url)).toBe(id));

test.each([
  ['the URL of a playlist', 'https://www.youtube.com/playlist?list=PLabcdefghi'],
  ['the URL of an embedded playlist', 'https://www.youtube.com/embed/videoseries?list=PLabcdefghi'],
  ['a URL whose ID is too short', 'https://www.youtube.com/watch?v=short'],
  ['a URL whose ID is too long', 'https://www.youtube.com/watch?v=muchtoolongid'],
  ['a URL with a script instead of an ID', `https://www.youtube.com/watch?v=a'});x("b`],
  ['the URL of another site', 'https://example.com/abcdefghijk'],
  ["the URL of another site with YouTube's path", 'https://example.com/v/abcdefghijk'],
  ['an empty string', ''],
  ['a missing URL', undefined],
])("doesn't find a video ID in %s", (_case, url) => expect(matchYoutubeURL(url)).toBe(false));

test.each(['https://www.example.com/a', 'example.in'])('%j looks like a URL', (text) =>
  expect(isValidURL(text)).toBe(true),
);

test.each(['not a URL', 'strimzo://home', ''])("%j doesn't look like a URL", (text) =>
  expect(isValidURL(text)).toBe(false),
);
