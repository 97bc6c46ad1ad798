import { viewerId } from '@/account/currentUser';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { isNotFound, refusalStatus } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { dispatchRequest } from '@/store/dispatchRequest';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import { logIfBug } from '@/utils/caughtErrors';
import { reportsArrived } from './mediaProgressRuntime';
import type { ResumeProgress } from './playerTypes';

/** Reported as the duration of titles played in a partner's app, where the real progress is unknown. */
export const PARTNER_APP_DURATION = 10;

/**
 * Returns the user's progress in a title. Undefined if the server couldn't tell and must be asked again. Null after a
 * `AMBIGUOUS_REFUSAL`: either there is none, or the server has failed and its record must not be overwritten.
 */
export async function fetchWatchProgress(
  title: TitleRecord,
): Promise<MediaProgressRecord | null | undefined> {
  try {
    await reportsArrived(title);
    const answer = await dispatchRequest('REQUEST_MEDIAPROGRESS_DATA', { data: title, clientId: viewerId() });
    if ('data' in answer) return answer.data;
    if (refusalStatus(answer) === AMBIGUOUS_REFUSAL) return null;
    // Not found means that the user hasn't started the title. Other refusals say nothing about that.
    return isNotFound(answer) ? {} : undefined;
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
}

/** Progress is saved this many seconds early, even if a video was watched to its end. */
export const REWIND_SECONDS = 5;

const hasRealProgress = ({ duration }: MediaProgressRecord) => duration !== PARTNER_APP_DURATION;

export const isWatchedToEnd = (kept: MediaProgressRecord): boolean => {
  const { progress, duration = 0 } = kept;
  return (
    hasRealProgress(kept) &&
    duration > 0 &&
    Math.ceil(Number(progress)) >= Math.floor(duration) - REWIND_SECONDS
  );
};

/** Returns where "Resume" continues, or undefined if it isn't offered. */
export function getResumePoint(kept: MediaProgressRecord): ResumeProgress | undefined {
  const { progress, duration = 0 } = kept;
  const seconds = Number(progress);
  // Unlike the number 0, the string "0" comes from a partner's app.
  if (!progress || Number.isNaN(seconds)) return undefined;
  if (!hasRealProgress(kept)) return { progress: 0, duration: 0 };
  if (seconds <= 1 || isWatchedToEnd(kept)) return undefined;
  return { progress: Math.trunc(seconds), duration: Math.trunc(duration) };
}
