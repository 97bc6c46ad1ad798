import { getPlaybackUserId } from '@/account/currentUser';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { isNotFound, getErrorStatus } from '@/api/httpRequest';
import type { TitleRecord } from '@/constants/records';
import { dispatchRequest } from '@/store/dispatchRequest';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import { logIfBug } from '@/utils/caughtErrors';
import { waitForProgressReports } from './mediaProgressRuntime';
import type { ResumeProgress } from './playerTypes';

/** Reported as the duration of titles played in a partner's app, where the real progress is unknown. */
export const PARTNER_APP_DURATION = 10;

/**
 * Returns the user's progress in a title, which is empty if they haven't started it. Returns undefined if the request
 * failed and should be repeated. Returns null after an `AMBIGUOUS_REFUSAL`: the user may have progress that the server
 * couldn't load, so don't overwrite it.
 */
export async function fetchSavedProgress(
  title: TitleRecord,
): Promise<MediaProgressRecord | null | undefined> {
  try {
    await waitForProgressReports(title);
    const response = await dispatchRequest('REQUEST_MEDIAPROGRESS_DATA', {
      data: title,
      clientId: getPlaybackUserId(),
    });
    if ('data' in response) return response.data;
    if (getErrorStatus(response) === AMBIGUOUS_REFUSAL) return null;
    // Not found means that the user hasn't started the title. Other failures say nothing about that.
    return isNotFound(response) ? {} : undefined;
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
}

/** The app subtracts these seconds from each position that it reports, even at the end of a video. */
export const REWIND_SECONDS = 5;

const hasRealProgress = ({ duration }: MediaProgressRecord) => duration !== PARTNER_APP_DURATION;

export const isFullyWatched = (record: MediaProgressRecord): boolean => {
  const { progress, duration = 0 } = record;
  return (
    hasRealProgress(record) &&
    duration > 0 &&
    Math.ceil(Number(progress)) >= Math.floor(duration) - REWIND_SECONDS
  );
};

/** Returns where the video continues if the user taps "Resume", or undefined if there is nothing to resume. */
export function getResumePoint(record: MediaProgressRecord): ResumeProgress | undefined {
  const { progress, duration = 0 } = record;
  const seconds = Number(progress);
  // Don't exclude the string "0", which can come from a partner's app.
  if (!progress || Number.isNaN(seconds)) return undefined;
  // Only the partner's app knows the position.
  if (!hasRealProgress(record)) return { progress: 0, duration: 0 };
  if (seconds <= 1 || isFullyWatched(record)) return undefined;
  return { progress: Math.trunc(seconds), duration: Math.trunc(duration) };
}
