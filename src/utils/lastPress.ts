import { newestRun } from './newestRun';

// A share sheet or a web page can need a moment before it opens over the app.
const presses = newestRun();

/** Gives the question whether that is still wanted: nobody has pressed such a thing since, or gone to another page. */
export const notePress = presses.begin;

export const pageChanged = presses.end;
