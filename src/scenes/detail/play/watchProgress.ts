import type { ProgressReport } from '@/components/player/playerTypes';
import { LATE_RESUME_LIMIT } from '@/components/player/machine/starting';
import { mediaProgressRuntime, type MediaProgressUpdate } from '@/components/player/mediaProgressRuntime';
import {
  PARTNER_APP_DURATION,
  isFullyWatched,
  REWIND_SECONDS,
  getResumePoint,
  fetchSavedProgress,
} from '@/components/player/resumePoint';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import { loadWithRetry } from '@/platform/retry';
import { getNextEpisodeIndex, isSingleVideo } from './episodes';
import { getCurrentStrimzoId, checkForEarlyNextEpisode } from './partnerPlayback';
import { getPlayableWatchOption } from './playability';
import type { TitlePage } from '../titlePage';

/** Reported when Play opens a partner's app, because we can't tell how much the user watches there. */
const PARTNER_APP_PROGRESS = {
  progress: 7,
  duration: PARTNER_APP_DURATION,
  is_watching: false,
  continue_watching: true,
};

type ResumePointConditions = {
  /** Whether the page still needs the resume point. If not, failed requests aren't retried. */
  isCurrent: () => boolean;
  shouldApply?: (savedProgress: MediaProgressRecord) => boolean;
};

const fetchAndApplyResumePoint = (
  page: TitlePage,
  { isCurrent, shouldApply = () => true }: ResumePointConditions,
) =>
  loadWithRetry(async () => {
    const savedProgress = await fetchSavedProgress(page.getState().titleData);
    // If the episode was watched to its end, the next one may already be available.
    if (savedProgress && isFullyWatched(savedProgress))
      await checkForEarlyNextEpisode(page, findEpisodeIndex(page, savedProgress));
    if (savedProgress && shouldApply(savedProgress) && isCurrent()) applyResumePoint(page, savedProgress);
    return savedProgress !== undefined;
  }, isCurrent);

/**
 * Loads the resume point and, for a series, its episode. Resolves after the first attempt. If that fails, a retry may
 * still deliver the resume point later.
 */
export async function loadResumePoint(page: TitlePage): Promise<void> {
  const isLatest = page.loadTracker.createLatestCheck();
  page.dispatch({ type: 'resumePointRequested' });
  await fetchAndApplyResumePoint(page, {
    isCurrent: () => isLatest() && page.getState().isResumePointPending,
  });
}

/**
 * Updates the resume point when the user returns to the app, because they may have continued on another device. If the
 * server has no progress, the page keeps its resume point.
 */
export async function refreshResumePointOnReturn(page: TitlePage): Promise<void> {
  const isLatest = page.loadTracker.createLatestCheck();
  const isCurrent = () =>
    isLatest() && page.getState().access === 'inPlan' && !page.getState().isPlayRequested;
  if (!isCurrent()) return;
  await fetchAndApplyResumePoint(page, { isCurrent, shouldApply: ({ progress }) => !!Number(progress) });
}

/** Play waits this long for the resume point. */
const RESUME_POINT_TIMEOUT = 3000;

/**
 * Updates the resume point, as the user may have continued on another device. A known resume point isn't replaced by
 * progress in another episode, or by the end of this one, because a whole family may share the account.
 */
export async function refreshResumePointBeforePlay(page: TitlePage): Promise<void> {
  const isLatest = page.loadTracker.createLatestCheck();
  const savedProgress = await Promise.race([
    fetchSavedProgress(page.getState().titleData),
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), RESUME_POINT_TIMEOUT)),
  ]);
  if (!savedProgress || !isLatest()) return;
  const { isResumePointPending } = page.getState();
  const shouldApply = isResumePointPending
    ? Number(savedProgress.progress)
    : isForCurrentVideo(page, savedProgress) && getResumePoint(savedProgress);
  if (shouldApply) applyResumePoint(page, savedProgress);
  else if (isResumePointPending) page.dispatch({ type: 'resumePointUpdated' });
}

const findEpisodeIndex = (page: TitlePage, savedProgress: MediaProgressRecord): number =>
  page
    .getState()
    .orderedEpisodes.findLastIndex(({ strimzo_id }) => strimzo_id && strimzo_id === savedProgress.strimzo_id);

/** Whether the progress belongs to the film, or to the episode that Play starts. */
const isForCurrentVideo = (page: TitlePage, { strimzo_id }: MediaProgressRecord): boolean =>
  isSingleVideo(page.getState().titleData) || !strimzo_id || strimzo_id === getCurrentStrimzoId(page);

function applyResumePoint(page: TitlePage, savedProgress: MediaProgressRecord): void {
  if (page.getState().isFullScreen) return seekToResumePoint(page, savedProgress);
  const savedIndex = findEpisodeIndex(page, savedProgress);
  const resumeIndex = isFullyWatched(savedProgress)
    ? getNextEpisodeIndex(page.getState(), savedIndex)
    : savedIndex;
  page.dispatch({
    type: 'resumePointUpdated',
    point: getResumePoint(savedProgress),
    episodeIndex: savedIndex < 0 ? undefined : resumeIndex,
  });
}

/** Jumps to the resume point in a video that is already playing. Ignores progress in another episode. */
function seekToResumePoint(page: TitlePage, savedProgress: MediaProgressRecord): void {
  if (!isForCurrentVideo(page, savedProgress)) return;
  const point = getResumePoint(savedProgress);
  page.dispatch({ type: 'resumePointUpdated', point });
  page.player.current?.resumeFrom(point?.progress ?? 0);
}

export function reportMediaProgress(page: TitlePage, { position, status, isStopping }: ProgressReport): void {
  // Don't overwrite a saved resume point that the server hasn't sent yet.
  if (page.getState().isResumePointPending && position < LATE_RESUME_LIMIT) return;
  const { duration = Infinity, ended = false, paused = false } = status;
  const progress = Math.min(Math.max(position - REWIND_SECONDS, 0), duration);
  const point = { progress: Math.trunc(progress), duration: Math.trunc(status.duration ?? 0) };
  if (ended || isStopping) page.dispatch({ type: 'resumePointUpdated', point: ended ? undefined : point });
  const { videoMeta, titleData } = page.getState();
  sendProgress(page, {
    strimzo_id: videoMeta.strimzoId || titleData.strimzo_id || '',
    progress,
    duration: status.duration,
    is_watching: !paused,
    continue_watching: !ended,
  });
}

export function reportPartnerAppStart(page: TitlePage): void {
  sendProgress(page, { strimzo_id: page.getState().titleData.strimzo_id ?? '', ...PARTNER_APP_PROGRESS });
}

type ProgressUpdate = Omit<
  MediaProgressUpdate,
  'provider' | 'is_partner_content' | 'content_type' | 'show_id'
>;

function sendProgress(page: TitlePage, update: ProgressUpdate): void {
  const { _id, content_type } = page.getState().titleData;
  void mediaProgressRuntime({
    ...update,
    provider: getPlayableWatchOption(page.getState())?.provider?._id,
    is_partner_content: true,
    content_type,
    // For everything except films, the server looks up the resume point by this ID.
    show_id: content_type === 'movie' ? null : (_id ?? null),
  });
}
