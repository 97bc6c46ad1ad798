import { listenerList } from './listenerList';

export type FlashTone = 'success' | 'danger' | 'warning' | 'info';
export type FlashMessage = { type: FlashTone; message: string };

/** For a failure of which there is nothing better to say. */
export const SOMETHING_WENT_WRONG = 'Oops! Something went wrong. Please try again later.';
/** The same where another try may well do. */
export const TRY_AGAIN = 'Something went wrong, please try again.';

const messages = listenerList<[FlashMessage]>();

/** For the host that draws the banners. */
export const onFlashMessage = messages.add;

const show = (type: FlashTone) => (message: string) => messages.tell({ type, message });

export const showSuccessMessage = show('success');
export const showErrorMessage = show('danger');
export const showWarningMessage = show('warning');
export const showInfoMessage = show('info');
