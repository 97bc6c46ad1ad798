/** The languages that the person prefers, best first, such as "en-IN". */
export const preferredLanguages = (): string[] => [...navigator.languages];
