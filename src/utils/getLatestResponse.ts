const latestRequests = new Map<string, Promise<unknown>>();

/**
 * Waits for the request and for any newer one with the same name, and resolves with the newest response. An older
 * response would bring back outdated entries, for example from before the user changed their languages.
 */
export async function getLatestResponse<Body>(name: string, request: Promise<Body>): Promise<Body> {
  latestRequests.set(name, request);
  let awaitedRequest = request;
  let response = await awaitedRequest;
  while (awaitedRequest !== latestRequests.get(name)) {
    awaitedRequest = latestRequests.get(name) as Promise<Body>;
    response = await awaitedRequest;
  }
  return response;
}
