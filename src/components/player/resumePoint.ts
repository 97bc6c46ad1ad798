import { viewerId } from '@/account/currentUser';
import { PLAIN_NO } from '@/api/meantStatus';
import { isNotFound, refusalStatus } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { askStore } from '@/store/askStore';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import { noteCaught } from '@/utils/caught';
import { reportsArrived } from './mediaProgressRuntime';
import type { ResumeProgress } from './playerTypes';

/** Reported as the duration of titles played in a partner's app, where the real progress is unknown. */
export const IN_PARTNER_APP = 10;

/**
 * Returns the user's progress in a title. Undefined if the server couldn't tell and must be asked again. Null after a
 * `PLAIN_NO`: either there is none, or the server has failed and its record must not be overwritten.
 */
export async function watchedSoFar(title: TitleRecord): Promise<MediaProgressRecord | null | undefined> {
  try {
    await reportsArrived(title);
    const answer = await askStore('REQUEST_MEDIAPROGRESS_DATA', { data: title, clientId: viewerId() });
    if ('data' in answer) return answer.data;
    if (refusalStatus(answer) === PLAIN_NO) return null;
    // Not found means that the user hasn't started the title. Other refusals say nothing about that.
    return isNotFound(answer) ? {} : undefined;
  } catch (error) {
    noteCaught(error);
    return undefined;
  }
}

/** Progress is saved this many seconds early, even if a video was watched to its end. */
export const REPLAYED_SECONDS = 5;

const isCounted = ({ duration }: MediaProgressRecord) => duration !== IN_PARTNER_APP;

export const isWatchedToEnd = (kept: MediaProgressRecord): boolean => {
  const { progress, duration = 0 } = kept;
  return (
    isCounted(kept) && duration > 0 && Math.ceil(Number(progress)) >= Math.floor(duration) - REPLAYED_SECONDS
  );
};

/** Returns where "Resume" continues, or undefined if it isn't offered. */
export function resumePointOf(kept: MediaProgressRecord): ResumeProgress | undefined {
  const { progress, duration = 0 } = kept;
  const seconds = Number(progress);
  // Unlike the number 0, the string "0" comes from a partner's app.
  if (!progress || Number.isNaN(seconds)) return undefined;
  if (!isCounted(kept)) return { progress: 0, duration: 0 };
  if (seconds <= 1 || isWatchedToEnd(kept)) return undefined;
  return { progress: Math.trunc(seconds), duration: Math.trunc(duration) };
}
