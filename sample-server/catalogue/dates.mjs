const DAY = 24 * 60 * 60 * 1000;

/** Returns a "YYYY-MM-DD" date relative to today, so that the catalogue stays up to date. */
export const addDaysToToday = (days) => new Date(Date.now() + days * DAY).toISOString().slice(0, 10);
export const getToday = () => addDaysToToday(0);

export const addHoursToNow = (hours) => new Date(Date.now() + (hours * DAY) / 24).toISOString();
