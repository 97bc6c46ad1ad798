import { expect, test, vi } from 'vitest';
import { paged, playbackResponse, rankingResponse, titleRecord } from './records';
import { flag, listOf, parseFromServer, record, text, type Shape } from './shapes';
import { linkBodyToRequest } from './unreadableResponses';

const titlesResponse = record({ movies: listOf(titleRecord) });
const signOnResponse = record({ success: flag, message: text, data: record({ clientId: text }) });

/** Returns the warnings about a response to `GET https://api.example/v2.1/REQUEST?page=1`. */
function getWarnings(request: string, shape: Shape<unknown>, body: unknown): string[] {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  linkBodyToRequest(body, 'GET', `https://api.example/v2.1/${request}?page=1`);
  parseFromServer(shape, body);
  const warnings = warn.mock.calls.flat();
  warn.mockRestore();
  return warnings;
}

const film = { _id: 'm1', name: 'Raat Pali' };

test.each([
  [
    'a list under an unexpected name',
    rankingResponse,
    { result: [{ movie: film }], total: 1 },
    'no readable content. Expected: rank. Received: result, total.',
  ],
  ['a bare list', titlesResponse, [film], 'no readable content. Expected: movies. Received: a list.'],
  [
    'a list nested in another record',
    titlesResponse,
    { movies: { items: [film] } },
    'no readable content. Expected: a list. Received: items.',
  ],
  [
    'entries that have none of the expected fields',
    playbackResponse,
    { success: true, playback: [{ url: 'https://cdn.example/film.mpd', type: 'dash' }] },
    'no readable content. Expected: playback_url, format. Received: url, type.',
  ],
  [
    'a user under an unexpected name',
    signOnResponse,
    { success: true, user: { clientId: 'kx-7' } },
    'no readable content. Expected: data. Received: success, user.',
  ],
  [
    'the same misspelled field in each entry',
    titlesResponse,
    { movies: [film, film].map((title) => ({ ...title, whereToWatch: [] })) },
    'where_to_watch is spelled whereToWatch.',
  ],
])('warns about a response with %s', (problem, shape, body, expectedWarning) => {
  const request = problem.replaceAll(' ', '-');
  expect(getWarnings(request, shape, body)).toEqual([`GET /v2.1/${request}: ${expectedWarning}`]);
});

test.each([
  ['an empty list', rankingResponse, { rank: [] }],
  ['pagination but no list', rankingResponse, { totalDocuments: 0, limit: 5 }],
  ['only a message', rankingResponse, { success: true, message: 'No titles yet' }],
  ['a success flag and an unknown number', signOnResponse, { success: true, expiresIn: 30 }],
  ['only removed titles', rankingResponse, { rank: [{ _id: 'r1', movie: null }] }],
  ['additional fields', titlesResponse, { movies: [{ ...film, createdAt: '2026-01-01' }], filters: [1] }],
  [
    'both spellings of a field',
    titlesResponse,
    { movies: [{ ...film, where_to_watch: [], whereToWatch: [] }] },
  ],
  ['`id` instead of `_id`', paged({ movies: listOf(titleRecord) }), { movies: [{ id: 'm1' }] }],
])("doesn't warn about a response with %s", (_case, shape, body) => {
  expect(getWarnings('readable', shape, body)).toEqual([]);
});

test('warns only once about the same request for different titles', () => {
  const countWarnings = (request: string) => getWarnings(request, titlesResponse, { films: [film] }).length;
  expect([
    countWarnings('movie/m17'),
    countWarnings('movie/m18'),
    countWarnings('movie/m18/similar'),
  ]).toEqual([1, 0, 1]);
});
