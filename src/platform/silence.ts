import { listenerList } from '@/utils/listenerList';

// Whether our content server, which nearly everything comes from, answers at all. The requests to it tell of it here.

/** So many in a row are no accident. */
const SILENT_AFTER = 4;

let unansweredInRow = 0;
const endings = listenerList();

export const isSilent = (): boolean => unansweredInRow >= SILENT_AFTER;

export function noteAnswer(isThere: boolean): void {
  const hasBeenSilent = isSilent();
  unansweredInRow = isThere ? 0 : unansweredInRow + 1;
  if (isThere && hasBeenSilent) endings.tell();
}

/** Hears the first answer after a silence. */
export const onSilenceEnd = endings.add;
