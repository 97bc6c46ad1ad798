/** In milliseconds. Partners' links expire, but reusing recent ones saves the user a wait. */
const RESPONSE_TTL = 10 * 60_000;

/** `about` is the `strimzo_id` of the requested video or match. */
export type PartnerResponse = { about?: string; receivedAt: number; isRefusal: boolean };

/**
 * Whether Play can use the partner's response instead of requesting a new one. A refusal is only reused if it arrived
 * after the tap on Play. An older one may be outdated, for example because the match has started since, or because
 * another device has stopped playing.
 */
export const canReuseResponse = (
  response: PartnerResponse | undefined,
  { about, pressedAt }: { about?: string; pressedAt: number },
): boolean =>
  !!response &&
  response.about === about &&
  (response.receivedAt >= pressedAt ||
    (!response.isRefusal && pressedAt - response.receivedAt < RESPONSE_TTL));
