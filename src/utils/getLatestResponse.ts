const latestRequests = new Map<string, Promise<unknown>>();

/**
 * Resolves with the response to the latest request with this name. An older one would bring back outdated entries, for
 * example those from before the user changed their languages.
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
