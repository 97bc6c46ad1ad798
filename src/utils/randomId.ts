// Cache busters. Servers ignore these numbers.

/** A random integer from 1 to 9999. */
export const randomId = (): number => Math.floor(Math.random() * 9999) + 1;

/** A random five-digit integer. */
export const longRandomId = (): number => Math.floor(Math.random() * 90000) + 10000;
