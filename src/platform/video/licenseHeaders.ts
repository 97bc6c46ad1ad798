import type { VideoProtection } from './videoTypes';

/** Returns the headers for a licence server. Some services issue a token for each stream. */
export function getLicenseHeaders({ token, kid }: VideoProtection): Record<string, string> {
  return { ...(token && { 'X-License-Token': token }), ...(kid && { 'X-Key-Id': kid }) };
}
