import { expect, test } from 'vitest';
import { isValidURL, matchYoutubeURL } from './urls';
import { getWebpUrl } from './imageUrls';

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
  ['https://www.youtube.com/playlist?list=PLabcdefghi', false],
  ['https://www.youtube.com/embed/videoseries?list=PLabcdefghi', false],
  ['https://www.youtube.com/watch?v=short', false],
  ['https://www.youtube.com/watch?v=muchtoolongid', false],
  [`https://www.youtube.com/watch?v=a'});x("b`, false],
  ['https://example.com/abcdefghijk', false],
  ['https://example.com/v/abcdefghijk', false],
  ['', false],
  [undefined, false],
])('finds the video ID in %s', (url, id) => expect(matchYoutubeURL(url)).toBe(id));

test.each([
  ['https://www.example.com/a', true],
  ['example.in', true],
  ['not a URL', false],
  ['strimzo://home', false],
  ['', false],
])('checks whether %j looks like a URL: %s', (text, valid) => expect(isValidURL(text)).toBe(valid));

test('requests a small version only for images of known size', () => {
  expect(getWebpUrl(32, 40, 'https://x.test/p.jpg')).toBe(
    'https://x.test/p.jpg?impolicy=strimzo-20210210&width=300',
  );
  expect(getWebpUrl(32, 0, 'https://x.test/p.jpg')).toBe('https://x.test/p.jpg');
  expect(getWebpUrl()).toBe('https://');
});
