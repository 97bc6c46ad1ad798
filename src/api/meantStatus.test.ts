import { afterEach, expect, test, vi } from 'vitest';
import { plainRequest, refusalStatus } from './plainRequest';

afterEach(() => vi.unstubAllGlobals());

const PAGE = '<!doctype html><h1>Not found</h1>';

// What came, and what it means. Whoever hears something new from a real server adds a line here.
const CONTENT = 200;
const NOT_FOUND = 404;
const NONE = 410;
const IN_WORDS = 499;
const NOT_NOW = 503;
test.each<[status: number, body: string, meant: number]>([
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
  [204, '', NONE],
  [200, '', NONE],
  [200, '\n', NONE],
  [200, 'null', NOT_FOUND],
  [200, '{"status":404,"message":"Nothing found"}', NOT_FOUND],
  [200, '{"success":false,"message":"Nothing yet","plans":[]}', NOT_FOUND],
  [200, '{"success":false,"message":"No matches for your search","results":[]}', NOT_FOUND],
  [200, '{"success":false,"plans":[]}', NOT_FOUND],
  [200, '{"success":false,"message":"No subscription found","data":null}', IN_WORDS],
  [200, '{"status":"error","message":{"text":"Record not found"}}', IN_WORDS],
  [200, '{"success":false,"message":"User is not subscribed"}', IN_WORDS],
  [200, '{"success":false,"message":"You haven’t chosen anything yet"}', IN_WORDS],
  [200, '{"success":false,"message":"Your plan has expired"}', IN_WORDS],
  [200, '{"success":false,"message":"Unable to find a subscription"}', IN_WORDS],
  [200, '{"success":false,"message":"User not found"}', IN_WORDS],
  [200, '{"success":false,"message":"Cannot find an active subscription for this user"}', IN_WORDS],
  [200, '{"success":false,"message":"Your subscription could not be found"}', IN_WORDS],
  [200, '{"success":false,"message":"Please purchase a plan to continue"}', IN_WORDS],
  [200, '{"success":false,"message":"No active plan. Please log in with another number"}', IN_WORDS],
  [200, '{"success":false,"message":"You have no active subscription right now"}', IN_WORDS],
  [200, '{"success":false,"message":"You do not have a plan at the moment"}', IN_WORDS],
  [200, '{"success":false,"message":"Please subscribe to a plan"}', IN_WORDS],
  [200, '{"success":false,"message":"You are not subscribed to this service"}', IN_WORDS],
  [200, '{"success":false,"message":"No results found. Please try another search"}', IN_WORDS],
  [200, '{"code":500,"message":"No results found for \\"Cannot Connect\\""}', IN_WORDS],
  [200, '{"success":false,"message":"No plan/subscription found for asha@mail.example"}', IN_WORDS],
  [200, '{"success":false,"message":"Your plan expired on 12/10/2026"}', IN_WORDS],
  [200, '{"error":"NO_ACTIVE_PLAN"}', IN_WORDS],
  [200, '{"errorMessage":"User has no plan"}', IN_WORDS],
  [200, '{"code":500,"message":"Free user"}', IN_WORDS],
  [200, '{"success":false,"message":"Subscription details not available"}', IN_WORDS],
  [200, '{"success":false,"message":"There are no upcoming matches"}', IN_WORDS],
  [200, '{"success":false,"message":"Season 3 is not available"}', IN_WORDS],
  [200, '{"success":false,"message":"noDataFound"}', IN_WORDS],

  [404, PAGE, NOT_NOW],
  [404, '404 page not found\n', NOT_NOW],
  [404, 'default backend - 404', NOT_NOW],
  [404, 'response 404 (backend NotFound), service rules for the path non-existent', NOT_NOW],
  [404, '{"message":"no Route matched with those values"}', NOT_NOW],
  [403, PAGE, NOT_NOW],
  [403, 'RBAC: access denied', NOT_NOW],
  [200, PAGE, NOT_NOW],
  [503, PAGE, NOT_NOW],
  [429, '', 429],

  [200, '{"status":500,"message":"Internal error","data":null}', 500],
  [200, '{"statusCode":500}', 500],
  [200, '{"status":500,"message":"Internal error","request_id":"kx-7"}', 500],
  [200, '{"errorMessage":"Task timed out after 10.01 seconds"}', NOT_NOW],
  [200, '{"error":{"text":"Database is down"}}', NOT_NOW],
  [200, '{"errors":[{"message":"Database is down"}],"data":null}', NOT_NOW],

  [200, '{"status":401}', 401],
  [401, 'Unauthorized', 401],
  [401, PAGE, 401],
  [403, '', 403],
  [200, '{"status":"error","code":422}', 422],
  [200, '{"success":false,"error":"Wrong code"}', 403],
  [200, '{"status":"failed"}', 403],
  [200, '{"data":{"success":false,"message":"Wrong code"}}', 403],
  [200, '{"success":false,"message":"We are under maintenance"}', 403],
  [200, '{"success":false,"message":"Plans are not available at the moment"}', 403],
  [200, '{"success":false,"message":"Plans are temporarily unavailable"}', 403],
  [200, '{"success":false,"message":"open \'/app/plans\': not found"}', 403],
  [200, '{"success":false,"message":"No response from the billing server"}', 403],
  [200, '{"success":false,"message":"No response from subscription service"}', 403],
  [200, '{"success":false,"message":"Search is not available right now"}', 403],
  [200, '{"success":false,"message":"We are not able to load your plans"}', 403],
  [200, '{"success":false,"message":"plans is not defined"}', 403],
  [200, '{"success":false,"message":"Table plans does not exist"}', 403],
  [200, '{"success":false,"message":"No healthy upstream"}', 403],
  [200, '{"success":false,"message":"Billing partner is not reachable"}', 403],
  [200, '{"success":false,"message":"Not ready"}', 403],
  [200, '{"success":false,"message":"Index 0 out of bounds for length 0"}', 403],
  [200, '{"success":false,"message":"column \\"plan_id\\" does not exist"}', 403],
  [200, '{"success":false,"message":"Unable to get plans"}', 403],
  [200, '{"success":false,"message":"Request not processed"}', 403],
  [200, '{"success":false,"message":"Could not load your plans","plans":[]}', 403],
  [200, '{"success":false,"message":"Index 0 out of bounds for length 0","plans":[]}', 403],
  [200, '{"success":false,"message":"Session expired"}', 403],
  [200, '{"success":false,"message":"You are not logged in"}', 403],
  [200, '{"success":false,"message":"You are not signed in"}', 403],
  [200, '{"success":false,"message":"You are not allowed to see this"}', 403],
  [200, '{"success":false,"message":"You do not have permission"}', 403],
  [200, '{"success":false,"message":"No auth token found"}', 403],
  [200, '{"success":false,"message":"No subscription key provided"}', 403],
  [200, '{"success":false,"message":"You do not have access to this plan"}', 403],
])('an answer %i %s means %i', async (status, body, meant) => {
  vi.stubGlobal('fetch', async () => new Response(status === 204 ? null : body, { status }));
  const answer = plainRequest.get('https://api.example/plans');
  expect(await answer.then(() => CONTENT, refusalStatus)).toBe(meant);
});

test.each([
  [204, null, 'done'],
  [200, 'null', 'done'],
  [200, '{"name":"Raat Pali","error":"No trailer"}', 'done'],
  [200, '{"success":false,"data":{"attemptsLeft":2}}', 403],
  [200, '{"success":false,"data":[]}', 403],
  [200, '{"success":false,"message":"This title is no longer available"}', IN_WORDS],
  [200, '{"success":false,"message":"User like not found"}', IN_WORDS],
  [200, '{"success":false,"message":"This title is not in your watchlist"}', IN_WORDS],
  [200, '{"status":404,"message":"User like not found"}', NOT_FOUND],
  [200, '{"success":false,"message":"User not found"}', 403],
  [200, '{"success":false,"message":"Client does not exist"}', 403],
  [200, '{"success":false,"message":"User profile not found"}', 403],
  [200, '{"success":false,"message":"No user found"}', 403],
  [200, '{"success":false,"message":"No such user"}', 403],
  [200, '{"success":false,"message":"USER_NOT_FOUND"}', 403],
  [200, '{"success":false,"message":"The like was not removed"}', 403],
  [200, '{"success":false,"message":"Sign-out was not successful"}', 403],
  [200, '{"code":1021,"message":"This coupon has expired","error":"COUPON_EXPIRED"}', IN_WORDS],
  [200, '{"code":500,"message":"Wrong password. Please try again"}', 403],
  [200, '{"code":500,"message":"Session already exists"}', 403],
  [200, '{"code":500,"message":"Could not check your password"}', 500],
  [200, '{"code":500,"message":"Service unavailable"}', 500],
  [200, '{"code":500,"message":"Please try again later"}', 500],
  [200, '{"code":500,"message":"We are under maintenance"}', 500],
  [200, '{"code":503,"message":"Please enter the code once more"}', 503],
  [200, '422', 'done'],
  [200, 'Failed', 403],
  [200, 'false', 403],
])('where any success will do, %i %s means %s', async (status, body, meant) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  const answer = plainRequest.post('https://api.example/add', {}, { anyBody: true });
  expect(await answer.then(() => 'done', refusalStatus)).toBe(meant);
});
