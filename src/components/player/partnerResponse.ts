/** Milliseconds. Partners' stream links expire, but reusing a recent one saves the user a wait. */
const RESPONSE_TTL = 10 * 60_000;

/** `about` is the `strimzo_id` of the requested video, and `at` the time of the response. */
export type PartnerResponse = { about?: string; at: number; isRefusal: boolean };

/**
 * Whether Play can use the partner's response instead of requesting a new one. A refusal may be outdated, because the
 * match has started or another device has stopped playing. So a refusal is only reused if it arrived after the tap on
 * Play.
 */
export const canReuseResponse = (
  response: PartnerResponse | undefined,
  { about, pressedAt }: { about?: string; pressedAt: number },
): boolean =>
  !!response &&
  response.about === about &&
  (response.at >= pressedAt || (!response.isRefusal && pressedAt - response.at < RESPONSE_TTL));
