import { afterEach, expect, test, vi } from 'vitest';
import { AMBIGUOUS_REFUSAL } from './effectiveStatus';
import { plainRequest, getErrorStatus } from './plainRequest';

afterEach(() => vi.unstubAllGlobals());

const HTML_PAGE = '<!doctype html><h1>Not found</h1>';

// Add a row for each new kind of response that a real server sends.
const CONTENT = 200;
const NOT_FOUND = 404;
const GONE = 410;
const UNAVAILABLE = 503;
test.each<[status: number, body: string, meaning: number]>([
  [200, '{"plans":[{"status":"live"}]}', CONTENT],
  [200, '{"name":"Raat Pali","status":"live","error":"No trailer"}', CONTENT],
  [200, '{"status":500,"movies":[{"name":"Raat Pali"}]}', CONTENT],
  [200, '{"success":false,"data":{"clientId":"kx-7"}}', CONTENT],
  [200, '{"status":"success"}', CONTENT],
  [200, '{"success":true,"message":"Nothing saved yet","error":"None"}', CONTENT],
  [200, '{"result":[]}', CONTENT],
  [200, '{}', CONTENT],

  [404, '', NOT_FOUND],
  [404, 'Not Found', NOT_FOUND],
  [404, '{"message":"Nothing found"}', NOT_FOUND],
  [204, '', GONE],
  [200, '', GONE],
  [200, '\n', GONE],
  [200, 'null', NOT_FOUND],
  [200, '{"status":404,"message":"Nothing found"}', NOT_FOUND],

  [200, '{"success":false}', AMBIGUOUS_REFUSAL],
  [200, '{"success":false,"message":"User is not subscribed","data":null}', AMBIGUOUS_REFUSAL],
  [200, '{"success":false,"message":"Database is down","error":"ECONNREFUSED"}', AMBIGUOUS_REFUSAL],
  [200, '{"success":false,"plans":[]}', AMBIGUOUS_REFUSAL],
  [200, '{"status":"error","message":{"text":"Record not found"}}', AMBIGUOUS_REFUSAL],
  [200, '{"status":"failed"}', AMBIGUOUS_REFUSAL],
  [200, '{"data":{"success":false,"message":"Nothing yet"}}', AMBIGUOUS_REFUSAL],

  [404, HTML_PAGE, UNAVAILABLE],
  [404, '404 page not found\n', UNAVAILABLE],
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
])('status %i with body %s means %i', async (status, body, expected) => {
  vi.stubGlobal('fetch', async () => new Response(status === 204 ? null : body, { status }));
  const request = plainRequest.get('https://api.example/plans');
  expect(await request.then(() => CONTENT, getErrorStatus)).toBe(expected);
});

test.each([
  [204, null, 'done'],
  [200, 'null', 'done'],
  [200, '{"name":"Raat Pali","error":"No trailer"}', 'done'],
  [200, '422', 'done'],
  [200, '{"success":false,"data":{"attemptsLeft":2}}', AMBIGUOUS_REFUSAL],
  [200, '{"success":false,"message":"Wrong code"}', AMBIGUOUS_REFUSAL],
  [200, '{"code":1021,"message":"This coupon has expired","error":"COUPON_EXPIRED"}', AMBIGUOUS_REFUSAL],
  [200, '{"status":404,"message":"User like not found"}', NOT_FOUND],
  [200, '{"code":500,"message":"Please try again later"}', 500],
  [200, '{"errorMessage":"Task timed out after 10.01 seconds"}', UNAVAILABLE],
  [200, 'Failed', AMBIGUOUS_REFUSAL],
  [200, 'false', AMBIGUOUS_REFUSAL],
])('with `anyBody`, status %i with body %s means %s', async (status, body, expected) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  const request = plainRequest.post('https://api.example/add', {}, { anyBody: true });
  expect(await request.then(() => 'done', getErrorStatus)).toBe(expected);
});
