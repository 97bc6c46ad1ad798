// Random numbers that are added to URLs, so that no cache answers the request. Servers ignore them.

export const randomId = (): number => Math.floor(Math.random() * 9999) + 1;

export const longRandomId = (): number => Math.floor(Math.random() * 90000) + 10000;
