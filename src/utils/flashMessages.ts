export type FlashTone = 'success' | 'danger' | 'warning' | 'info';
export type FlashMessage = { type: FlashTone; message: string };

/** For a failure of which there is nothing better to say. */
export const SOMETHING_WENT_WRONG = 'Oops! Something went wrong. Please try again later.';
/** The same where another try may well do. */
export const TRY_AGAIN = 'Something went wrong, please try again.';

const listeners = new Set<(message: FlashMessage) => void>();

/** For the host that draws the banners. Returns the function that stops listening. */
export function onFlashMessage(listener: (message: FlashMessage) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

const show = (type: FlashTone) => (message: string) =>
  listeners.forEach((listener) => listener({ type, message }));

export const showSuccessMessage = show('success');
export const showErrorMessage = show('danger');
export const showWarningMessage = show('warning');
export const showInfoMessage = show('info');
