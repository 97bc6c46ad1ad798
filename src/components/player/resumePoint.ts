import { viewerId } from '@/account/currentUser';
import { PLAIN_NO } from '@/api/meantStatus';
import { isNotFound, refusalStatus } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { askStore } from '@/store/askStore';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import { noteCaught } from '@/utils/caught';
import { reportsArrived } from './mediaProgressRuntime';
import type { ResumeProgress } from './playerTypes';

/** The duration that stands for "in the app of a partner", where nobody counts the seconds. */
export const IN_PARTNER_APP = 10;

/**
 * How far the person has watched the title. Undefined when the server could not say, and must be asked again. Null after a
 * plain "no": they have not begun, or it has failed, and then nobody may lose their place.
 */
export async function watchedSoFar(title: TitleRecord): Promise<MediaProgressRecord | null | undefined> {
  try {
    await reportsArrived(title);
    const answer = await askStore('REQUEST_MEDIAPROGRESS_DATA', { data: title, clientId: viewerId() });
    if ('data' in answer) return answer.data;
    if (refusalStatus(answer) === PLAIN_NO) return null;
    // Nobody has begun what it does not find. Another refusal says nothing of that.
    return isNotFound(answer) ? {} : undefined;
  } catch (error) {
    noteCaught(error);
    return undefined;
  }
}

/** The player stops a moment after what was really seen, so a video that was watched to its end was left here. */
export const REPLAYED_SECONDS = 5;

const isCounted = ({ duration }: MediaProgressRecord) => duration !== IN_PARTNER_APP;

export const isWatchedToEnd = (kept: MediaProgressRecord): boolean => {
  const { progress, duration = 0 } = kept;
  return (
    isCounted(kept) && duration > 0 && Math.ceil(Number(progress)) >= Math.floor(duration) - REPLAYED_SECONDS
  );
};

/** Where "Resume" goes on, or nothing when it is not offered. */
export function resumePointOf(kept: MediaProgressRecord): ResumeProgress | undefined {
  const { progress, duration = 0 } = kept;
  const seconds = Number(progress);
  // A written "0" differs from a plain one: it was left by a partner's app.
  if (!progress || Number.isNaN(seconds)) return undefined;
  if (!isCounted(kept)) return { progress: 0, duration: 0 };
  if (seconds <= 1 || isWatchedToEnd(kept)) return undefined;
  return { progress: Math.trunc(seconds), duration: Math.trunc(duration) };
}
