import { createListenerList } from './listenerList';

export type FlashMessageType = 'success' | 'danger' | 'warning' | 'info';
export type FlashMessage = { type: FlashMessageType; message: string };

/** For failures without a more specific message. */
export const SOMETHING_WENT_WRONG = 'Oops! Something went wrong. Please try again later.';
/** For failures that a retry may fix. */
export const TRY_AGAIN = 'Something went wrong, please try again.';

/** The shortest time to show a message, in milliseconds. */
export const MIN_MESSAGE_DURATION = 2500;
const TIME_TO_NOTICE = 500;
const TIME_PER_WORD = 1000 / 3;

/** Matches our contact addresses, but not the user's own address, as in "asha@example.com is already registered". */
const CONTACT_ADDRESS_PATTERN = /\b(write|contact|reach|e?mail us)\b.*\S@\S+\.\w/i;

/** Messages with a contact address stay until tapped, because users may have to note it down. */
export function getMessageDuration({ message }: FlashMessage): number {
  if (CONTACT_ADDRESS_PATTERN.test(message)) return Infinity;
  return Math.max(MIN_MESSAGE_DURATION, TIME_TO_NOTICE + message.split(/\s+/).length * TIME_PER_WORD);
}

const messageListeners = createListenerList<[FlashMessage]>();

/** For `FlashMessageHost`, which renders the banners. */
export const onFlashMessage = messageListeners.add;

const createMessageFunction = (type: FlashMessageType) => (message: string) =>
  messageListeners.notify({ type, message });

export const showSuccessMessage = createMessageFunction('success');
export const showErrorMessage = createMessageFunction('danger');
export const showWarningMessage = createMessageFunction('warning');
export const showInfoMessage = createMessageFunction('info');
