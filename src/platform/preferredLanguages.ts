/** The user's preferred languages, such as "en-IN", most preferred first. */
export const preferredLanguages = (): string[] => [...navigator.languages];
