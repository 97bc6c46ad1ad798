import { textPreset } from './textPreset';

/** A text that looks as its caller says and no further. */
export const Text = textPreset();
