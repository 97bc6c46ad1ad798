import { afterEach, expect, test, vi } from 'vitest';
import { AMBIGUOUS_REFUSAL } from './effectiveStatus';
import { httpRequest, getErrorStatus } from './httpRequest';

afterEach(() => vi.unstubAllGlobals());

const HTML_PAGE = '<!doctype html><h1>Not found</h1>';

const SUCCESS = 'a success';
const NOT_FOUND = 'not found';
const AMBIGUOUS = 'an ambiguous refusal';
const GONE = '410 Gone';
const UNAVAILABLE = 'temporarily unavailable';
const MEANINGS = new Map<unknown, string>([
  [404, NOT_FOUND],
  [410, GONE],
  [AMBIGUOUS_REFUSAL, AMBIGUOUS],
  [503, UNAVAILABLE],
]);
/** Returns the meaning of an error's effective status or, if `MEANINGS` has none, the status itself. */
const getErrorMeaning = (error: unknown) => MEANINGS.get(getErrorStatus(error)) ?? getErrorStatus(error);

// Add a row for each new kind of response that a real server sends. Write line breaks as `\\n`, to keep them visible in
// the test's title.
test.each<[status: number, body: string, meaning: string | number]>([
  [200, '{"plans":[{"status":"live"}]}', SUCCESS],
  [200, '{"name":"Raat Pali","status":"live","error":"No trailer"}', SUCCESS],
  [200, '{"status":500,"movies":[{"name":"Raat Pali"}]}', SUCCESS],
  [200, '{"success":false,"data":{"clientId":"kx-7"}}', SUCCESS],
  [200, '{"status":"success"}', SUCCESS],
  [200, '{"success":true,"message":"Nothing saved yet","error":"None"}', SUCCESS],
  [200, '{"result":[]}', SUCCESS],
  [200, '{}', SUCCESS],

  [404, '', NOT_FOUND],
  [404, 'Not Found', NOT_FOUND],
  [404, '{"message":"Nothing found"}', NOT_FOUND],
  [204, '', GONE],
  [200, '', GONE],
  [200, '\\n', GONE],
  [200, 'null', NOT_FOUND],
  [200, '{"status":404,"message":"Nothing found"}', NOT_FOUND],

  [200, '{"success":false}', AMBIGUOUS],
  [200, '{"success":false,"message":"User is not subscribed","data":null}', AMBIGUOUS],
  [200, '{"success":false,"message":"Database is down","error":"ECONNREFUSED"}', AMBIGUOUS],
  [200, '{"success":false,"plans":[]}', AMBIGUOUS],
  [200, '{"status":"error","message":{"text":"Record not found"}}', AMBIGUOUS],
  [200, '{"status":"failed"}', AMBIGUOUS],
  [200, '{"data":{"success":false,"message":"Nothing yet"}}', AMBIGUOUS],

  [404, HTML_PAGE, UNAVAILABLE],
  [404, '404 page not found\\n', UNAVAILABLE],
  [404, 'default backend - 404', UNAVAILABLE],
  [404, 'response 404 (backend NotFound), service rules for the path non-existent', UNAVAILABLE],
  [404, '{"message":"no Route matched with those values"}', UNAVAILABLE],
  [403, HTML_PAGE, UNAVAILABLE],
  [403, 'RBAC: access denied', UNAVAILABLE],
  [200, HTML_PAGE, UNAVAILABLE],
  [503, HTML_PAGE, UNAVAILABLE],
  [429, '', 429],

  [200, '{"status":500,"message":"Internal error","data":null}', 500],
  [200, '{"statusCode":500}', 500],
  [200, '{"status":500,"message":"Internal error","request_id":"kx-7"}', 500],
  [200, '{"errorMessage":"Task timed out after 10.01 seconds"}', UNAVAILABLE],
  [200, '{"error":{"text":"Database is down"}}', UNAVAILABLE],
  [200, '{"errors":[{"message":"Database is down"}],"data":null}', UNAVAILABLE],

  [200, '{"status":401}', 401],
  [401, 'Unauthorized', 401],
  [401, HTML_PAGE, 401],
  [403, '', 403],
  [200, '{"status":"error","code":422}', 422],
])('treats status %i with the body "%s" as %s', async (status, body, expected) => {
  vi.stubGlobal(
    'fetch',
    async () => new Response(status === 204 ? null : body.replace('\\n', '\n'), { status }),
  );
  const request = httpRequest.get('https://api.example/plans');
  expect(await request.then(() => SUCCESS, getErrorMeaning)).toBe(expected);
});

test.each([
  [204, '', SUCCESS],
  [200, 'null', SUCCESS],
  [200, '{"name":"Raat Pali","error":"No trailer"}', SUCCESS],
  [200, '422', SUCCESS],
  [200, '{"success":false,"data":{"attemptsLeft":2}}', AMBIGUOUS],
  [200, '{"success":false,"message":"Wrong code"}', AMBIGUOUS],
  [200, '{"code":1021,"message":"This coupon has expired","error":"COUPON_EXPIRED"}', AMBIGUOUS],
  [200, '{"status":404,"message":"User like not found"}', NOT_FOUND],
  [200, '{"code":500,"message":"Please try again later"}', 500],
  [200, '{"errorMessage":"Task timed out after 10.01 seconds"}', UNAVAILABLE],
  [200, 'Failed', AMBIGUOUS],
  [200, 'false', AMBIGUOUS],
])(
  'if the caller needs no content, treats status %i with the body "%s" as %s',
  async (status, body, expected) => {
    vi.stubGlobal('fetch', async () => new Response(status === 204 ? null : body, { status }));
    const request = httpRequest.post('https://api.example/add', {}, { isContentOptional: true });
    expect(await request.then(() => SUCCESS, getErrorMeaning)).toBe(expected);
  },
);
