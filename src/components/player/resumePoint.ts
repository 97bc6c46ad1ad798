import { viewerId } from '@/account/currentUser';
import type { TitleRecord } from '@/constants/records';
import { askStore } from '@/store/askStore';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import type { ResumePoint } from './playerTypes';

/** The duration that stands for "in the app of a partner", where nobody counts the seconds. */
export const IN_PARTNER_APP = 10;

/** How far the person has watched the title; nothing when nobody knows. */
export async function watchedSoFar(title: TitleRecord): Promise<MediaProgressRecord> {
  try {
    const answer = await askStore('REQUEST_MEDIAPROGRESS_DATA', { data: title, clientId: viewerId() });
    return 'data' in answer ? answer.data : {};
  } catch {
    // The title starts from its beginning.
    return {};
  }
}

/** Where "Resume" goes on, or nothing when it is not offered. */
export function resumePointOf({ progress, duration = 0 }: MediaProgressRecord): ResumePoint | undefined {
  const seconds = Number(progress);
  // A written "0" differs from a plain one: with 10 seconds in all, it was left by a partner's app.
  if (!progress || Number.isNaN(seconds)) return undefined;
  if (seconds > 1) return { progress: Math.trunc(seconds), duration: Math.trunc(duration) };
  return duration === IN_PARTNER_APP && seconds < 1 ? { progress: 0, duration: 0 } : undefined;
}
