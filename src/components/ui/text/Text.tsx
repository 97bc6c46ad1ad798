import { textPreset } from './textPreset';

/** Text without the standard style of `AppText`. */
export const Text = textPreset();
