import { expect, test, vi } from 'vitest';
import { paged, playbackResponse, rankingResponse, titleRecord } from './records';
import { flag, listOf, parseFromServer, record, text, type Shape } from './shapes';
import { trackRequest } from './unreadable';

const titles = record({ movies: listOf(titleRecord) });
const signOn = record({ success: flag, message: text, data: record({ clientId: text }) });

/** What is logged for a response to `GET https://api.example/v2.1/REQUEST?page=1`. */
function warningsFor(request: string, shape: Shape<unknown>, body: unknown): string[] {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  trackRequest(body, 'GET', `https://api.example/v2.1/${request}?page=1`);
  parseFromServer(shape, body);
  const said = warn.mock.calls.flat();
  warn.mockRestore();
  return said;
}

const film = { _id: 'm1', name: 'Raat Pali' };

test.each([
  [
    'a list under another name',
    rankingResponse,
    { result: [{ movie: film }], total: 1 },
    'nothing readable. Looked for: rank; came: result, total.',
  ],
  ['a list alone', titles, [film], 'nothing readable. Looked for: movies; came: a list.'],
  [
    'a list in a record of its own',
    titles,
    { movies: { items: [film] } },
    'nothing readable. Looked for: a list; came: items.',
  ],
  [
    'entries that hold nothing of their kind',
    playbackResponse,
    { success: true, playback: [{ url: 'https://cdn.example/film.mpd', type: 'dash' }] },
    'nothing readable. Looked for: playback_url, format; came: url, type.',
  ],
  [
    'somebody who signs in, under another name',
    signOn,
    { success: true, user: { clientId: 'kx-7' } },
    'nothing readable. Looked for: data; came: success, user.',
  ],
  [
    'a field in another spelling, in each entry',
    titles,
    { movies: [film, film].map((title) => ({ ...title, whereToWatch: [] })) },
    'where_to_watch came as whereToWatch.',
  ],
])('logs what came in place of the expected fields: %s', (what, shape, body, said) => {
  const request = what.replaceAll(' ', '-');
  expect(warningsFor(request, shape, body)).toEqual([`GET /v2.1/${request}: ${said}`]);
});

test.each([
  ['an empty list', rankingResponse, { rank: [] }],
  ['no list, and its counters', rankingResponse, { totalDocuments: 0, limit: 5 }],
  ['"none" in words', rankingResponse, { success: true, message: 'No titles yet' }],
  ['a number beside a yes', signOn, { success: true, expiresIn: 30 }],
  ['only titles that have left the catalogue', rankingResponse, { rank: [{ _id: 'r1', movie: null }] }],
  ['more than the app reads', titles, { movies: [{ ...film, createdAt: '2026-01-01' }], filters: [1] }],
  ['both spellings', titles, { movies: [{ ...film, where_to_watch: [], whereToWatch: [] }] }],
  ['an `id` in place of the `_id`', paged({ movies: listOf(titleRecord) }), { movies: [{ id: 'm1' }] }],
])('logs nothing for a valid response: %s', (_what, shape, body) => {
  expect(warningsFor('right', shape, body)).toEqual([]);
});

test('logs each request only once, whatever its page or title', () => {
  const ask = (request: string) => warningsFor(request, titles, { films: [film] }).length;
  expect([ask('movie/m17'), ask('movie/m18'), ask('movie/m18/similar')]).toEqual([1, 0, 1]);
});
