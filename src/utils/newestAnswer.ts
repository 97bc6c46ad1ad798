const newest = new Map<string, Promise<unknown>>();

/**
 * Resolves with the answer to the newest request of that name. An older one, such as for languages that the user has
 * changed since, would bring back the old titles.
 */
export async function newestAnswer<Answer>(name: string, request: Promise<Answer>): Promise<Answer> {
  newest.set(name, request);
  let latest = request;
  let answer = await latest;
  while (latest !== newest.get(name)) {
    latest = newest.get(name) as Promise<Answer>;
    answer = await latest;
  }
  return answer;
}
