/** Lets users copy the payment ID from a message. */
export const SELECTABLE_TEXT_PROPS = { selectable: true };
