// Random numbers that are added to URLs, so that no cache answers the request. Servers ignore them.

/** A random integer from 1 to 9999. */
export const randomId = (): number => Math.floor(Math.random() * 9999) + 1;

/** A random five-digit integer. */
export const longRandomId = (): number => Math.floor(Math.random() * 90000) + 10000;
