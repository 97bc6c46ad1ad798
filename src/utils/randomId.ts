// Servers ignore these numbers. They only keep caches on the way from answering in a server's place.

/** A whole number from 1 to 9999. */
export const randomId = (): number => Math.floor(Math.random() * 9999) + 1;

/** A whole number of five digits. */
export const longRandomId = (): number => Math.floor(Math.random() * 90000) + 10000;
