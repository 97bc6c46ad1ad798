/** Links to partners' streams expire. A recent one is reused, so that users don't have to wait for a new one. */
const ANSWER_TTL = 10 * 60_000;

/** What a partner's answer is about, when it came, and whether it was a refusal. */
export type PartnerAnswer = { about?: string; at: number; isRefusal: boolean };

/**
 * Returns whether Play can rely on the partner's answer. A refusal may be outdated: the match may have started since,
 * or another device stopped watching. So refusals only count if they came after the press.
 */
export const isFresh = (
  answer: PartnerAnswer | undefined,
  { about, pressedAt }: { about?: string; pressedAt: number },
): boolean =>
  !!answer &&
  answer.about === about &&
  (answer.at >= pressedAt || (!answer.isRefusal && pressedAt - answer.at < ANSWER_TTL));
