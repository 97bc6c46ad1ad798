import type { VideoProtection } from './videoTypes';

export function getLicenseHeaders({ token, kid }: VideoProtection): Record<string, string> {
  return { ...(token && { 'X-License-Token': token }), ...(kid && { 'X-Key-Id': kid }) };
}
