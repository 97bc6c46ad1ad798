import { noteOutside } from '@/utils/caught';

/** Lets tasks run one after the other, in the order in which they are handed over, whatever becomes of them. */
export function inOrder() {
  let last: Promise<unknown> = Promise.resolve();
  return <Answer>(task: () => Promise<Answer>): Promise<Answer> => {
    const answer = last.then(task);
    last = answer.catch(noteOutside);
    return answer;
  };
}
