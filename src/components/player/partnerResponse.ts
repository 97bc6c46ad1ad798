/** In milliseconds. Links from partners expire, but reusing a recent one saves the user a wait. */
const RESPONSE_TTL = 10 * 60_000;

/** `strimzoId` is the ID of the requested video or match. */
export type PartnerResponse = { strimzoId?: string; receivedAt: number; isRefusal: boolean };

/**
 * Whether Play can use the partner's response instead of requesting a new one. A refusal is only reused if it arrived
 * after the user pressed Play. An older one may be outdated, for example because the match has started since, or
 * because another device has stopped playing.
 */
export const canReuseResponse = (
  response: PartnerResponse | undefined,
  { strimzoId, pressedAt }: { strimzoId?: string; pressedAt: number },
): boolean =>
  !!response &&
  response.strimzoId === strimzoId &&
  (response.receivedAt >= pressedAt ||
    (!response.isRefusal && pressedAt - response.receivedAt < RESPONSE_TTL));
