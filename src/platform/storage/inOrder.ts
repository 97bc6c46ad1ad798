import { noteOutside } from '@/utils/caught';

/** Returns a queue that runs tasks one at a time and in order, even if some fail. */
export function inOrder() {
  let last: Promise<unknown> = Promise.resolve();
  return <Answer>(task: () => Promise<Answer>): Promise<Answer> => {
    const answer = last.then(task);
    last = answer.catch(noteOutside);
    return answer;
  };
}
