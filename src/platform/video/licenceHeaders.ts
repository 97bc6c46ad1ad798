import type { VideoProtection } from './videoTypes';

/** What the licence server of a service with one token for every stream wants to see. */
export function licenceHeaders({ token, kid }: VideoProtection): Record<string, string> {
  return { ...(token && { 'X-License-Token': token }), ...(kid && { 'X-Key-Id': kid }) };
}
