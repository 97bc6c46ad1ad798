/** Partners let the ways into a stream run out. Nobody waits for a new one when the last has just come. */
const GOOD_FOR = 10 * 60_000;

/** What a partner has been asked for, when, and whether it plays. */
export type PartnerAnswer = { about?: string; at: number; isRefusal: boolean };

/**
 * Whether Play can go by what the partner has answered. What was refused may be allowed by now: a match has begun, or
 * another device has stopped watching. So a refusal is only good for the press that it came after.
 */
export const isFresh = (
  answer: PartnerAnswer | undefined,
  { about, pressedAt }: { about?: string; pressedAt: number },
): boolean =>
  !!answer &&
  answer.about === about &&
  (answer.at >= pressedAt || (!answer.isRefusal && pressedAt - answer.at < GOOD_FOR));
