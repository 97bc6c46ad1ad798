import { logSdkError } from '@/utils/caughtErrors';

/** Returns a function that runs tasks one at a time and in order, even if some fail. */
export function createQueue() {
  let lastTask: Promise<unknown> = Promise.resolve();
  return <Result>(task: () => Promise<Result>): Promise<Result> => {
    const result = lastTask.then(task);
    lastTask = result.catch(logSdkError);
    return result;
  };
}
