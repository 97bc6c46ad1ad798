import type { VideoProtection } from './videoTypes';

/** The headers for licence servers of services that issue a token for every stream. */
export function licenceHeaders({ token, kid }: VideoProtection): Record<string, string> {
  return { ...(token && { 'X-License-Token': token }), ...(kid && { 'X-Key-Id': kid }) };
}
