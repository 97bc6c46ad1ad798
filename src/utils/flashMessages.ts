import { listenerList } from './listenerList';

export type FlashTone = 'success' | 'danger' | 'warning' | 'info';
export type FlashMessage = { type: FlashTone; message: string };

/** For a failure of which there is nothing better to say. */
export const SOMETHING_WENT_WRONG = 'Oops! Something went wrong. Please try again later.';
/** The same where another try may well do. */
export const TRY_AGAIN = 'Something went wrong, please try again.';

/** Most can be read in this time. */
export const USUAL_TIME = 2500;
const TIME_TO_NOTICE = 500;
const TIME_PER_WORD = 1000 / 3;

/** Not one that only names somebody's own address, as "asha@example.com is already registered" does. */
const GIVES_ADDRESS = /\b(write|contact|reach|e?mail us)\b.*\S@\S+\.\w/i;

/** For how long somebody can read it. One that gives an address to write to waits for a tap: they may have to note it down. */
export function timeFor({ message }: FlashMessage): number {
  if (GIVES_ADDRESS.test(message)) return Infinity;
  return Math.max(USUAL_TIME, TIME_TO_NOTICE + message.split(/\s+/).length * TIME_PER_WORD);
}

const messages = listenerList<[FlashMessage]>();

/** For the host that draws the banners. */
export const onFlashMessage = messages.add;

const show = (type: FlashTone) => (message: string) => messages.tell({ type, message });

export const showSuccessMessage = show('success');
export const showErrorMessage = show('danger');
export const showWarningMessage = show('warning');
export const showInfoMessage = show('info');
