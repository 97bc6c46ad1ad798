const newest = new Map<string, Promise<unknown>>();

/**
 * The answer to the newest request of that name. One that was overtaken, because somebody has chosen other languages
 * meanwhile, would put the old titles back.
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
