import type { WatchProgress } from '@/components/player/playerTypes';
import { LATE_RESUME_LIMIT } from '@/components/player/playerMachine';
import { mediaProgressRuntime, type MediaProgressUpdate } from '@/components/player/mediaProgressRuntime';
import {
  PARTNER_APP_DURATION,
  isWatchedToEnd,
  REWIND_SECONDS,
  getResumePoint,
  fetchWatchProgress,
} from '@/components/player/resumePoint';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import { loadWithRetry } from '@/platform/retry';
import { getNextEpisodeIndex, isSingleVideo } from './episodes';
import { currentVideoId, lookForEarlyEpisode } from './partnerPlayback';
import { getPlayableShowing } from './playability';
import type { TitlePage } from '../titlePage';

/** Progress reported for titles in a partner's app, where the real one is unknown. */
const STARTED_IN_PARTNER_APP = {
  progress: 7,
  duration: PARTNER_APP_DURATION,
  is_watching: false,
  continue_watching: true,
};

/** Asks where the user stopped watching. Retries until the server knows or `isWanted` returns false. */
const fetchResumePointWithRetry = (
  page: TitlePage,
  isWanted: () => boolean,
  isNews = (_kept: MediaProgressRecord) => true,
) =>
  loadWithRetry(async () => {
    const kept = await fetchWatchProgress(page.getState().titleData);
    // If the episode was watched to its end, the next one may already be available.
    if (kept && isWatchedToEnd(kept)) await lookForEarlyEpisode(page, episodeIndexOf(page, kept));
    if (kept && isNews(kept) && isWanted()) applyResumePoint(page, kept);
    return kept !== undefined;
  }, isWanted);

/** Loads the resume point and, for a series, its episode. If that fails at first, it may still arrive later. */
export async function loadResumePoint(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  page.dispatch({ type: 'resumePointRequested' });
  await fetchResumePointWithRetry(page, () => isNewest() && page.getState().isResumePointUnknown);
}

/** For users who return to the app, and may have continued on another device, even with another episode. */
export async function refreshResumePointOnReturn(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const isWanted = () =>
    isNewest() && page.getState().access === 'inPlan' && !page.getState().isPlayRequested;
  if (isWanted()) await fetchResumePointWithRetry(page, isWanted, ({ progress }) => !!Number(progress));
}

/** The longest wait for the resume point once the title could play. */
const RESUME_POINT_TIMEOUT = 3000;

/**
 * The user may have continued on another device since the page was opened. But the page keeps its own resume point if
 * there is no answer, or if that is about another episode or the end of this one: a whole family may share the account.
 */
export async function refreshResumePointBeforePlay(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const kept = await Promise.race([
    fetchWatchProgress(page.getState().titleData),
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), RESUME_POINT_TIMEOUT)),
  ]);
  if (!kept || !isNewest()) return;
  const { isResumePointUnknown } = page.getState();
  const isNews = isResumePointUnknown
    ? Number(kept.progress)
    : isAboutCurrentVideo(page, kept) && getResumePoint(kept);
  if (isNews) applyResumePoint(page, kept);
  else if (isResumePointUnknown) page.dispatch({ type: 'resumePointKnown' });
}

const episodeIndexOf = (page: TitlePage, kept: MediaProgressRecord): number =>
  page
    .getState()
    .orderedEpisodes.findLastIndex(({ strimzo_id }) => strimzo_id && strimzo_id === kept.strimzo_id);

/** Whether the record is about the film, or about the episode that Play stands for. */
const isAboutCurrentVideo = (page: TitlePage, { strimzo_id }: MediaProgressRecord): boolean =>
  isSingleVideo(page.getState().titleData) || !strimzo_id || strimzo_id === currentVideoId(page);

function applyResumePoint(page: TitlePage, kept: MediaProgressRecord): void {
  if (page.getState().isFullScreen) return seekToResumePoint(page, kept);
  const last = episodeIndexOf(page, kept);
  const goesOnWith = isWatchedToEnd(kept) ? getNextEpisodeIndex(page.getState(), last) : last;
  page.dispatch({
    type: 'resumePointKnown',
    point: getResumePoint(kept),
    episodeIndex: last < 0 ? undefined : goesOnWith,
  });
}

/** For videos that have already started at 0. Progress in another episode changes nothing. */
function seekToResumePoint(page: TitlePage, kept: MediaProgressRecord): void {
  if (!isAboutCurrentVideo(page, kept)) return;
  const point = getResumePoint(kept);
  page.dispatch({ type: 'resumePointKnown', point });
  page.player.current?.goOnAt(point?.progress ?? 0);
}

export function reportMediaProgress(page: TitlePage, { position, status, isLeaving }: WatchProgress): void {
  // Otherwise, the server would overwrite the position that it hasn't sent yet.
  if (page.getState().isResumePointUnknown && position < LATE_RESUME_LIMIT) return;
  const { duration = Infinity, ended = false, paused = false } = status;
  const progress = Math.min(Math.max(position - REWIND_SECONDS, 0), duration);
  const point = { progress: Math.trunc(progress), duration: Math.trunc(status.duration ?? 0) };
  if (ended || isLeaving) page.dispatch({ type: 'resumePointKnown', point: ended ? undefined : point });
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
  sendProgress(page, { strimzo_id: page.getState().titleData.strimzo_id ?? '', ...STARTED_IN_PARTNER_APP });
}

type Progress = Omit<MediaProgressUpdate, 'provider' | 'is_partner_content' | 'content_type' | 'show_id'>;

function sendProgress(page: TitlePage, progress: Progress): void {
  const { _id, content_type } = page.getState().titleData;
  void mediaProgressRuntime({
    ...progress,
    provider: getPlayableShowing(page.getState())?.provider?._id,
    is_partner_content: true,
    content_type,
    // For everything except films, the server looks up the resume point by this ID.
    show_id: content_type === 'movie' ? null : (_id ?? null),
  });
}
