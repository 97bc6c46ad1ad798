import { logSdkError } from '@/utils/caughtErrors';

/** Returns a queue that runs tasks one at a time and in order, even if some fail. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Answer>(task: () => Promise<Answer>): Promise<Answer> => {
    const answer = last.then(task);
    last = answer.catch(logSdkError);
    return answer;
  };
}
