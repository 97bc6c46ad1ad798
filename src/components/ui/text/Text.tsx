import { createTextPreset } from './textPreset';

/** Text without the standard style of `AppText`. */
export const Text = createTextPreset();
