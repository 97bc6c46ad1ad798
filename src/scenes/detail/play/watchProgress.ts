import type { WatchProgress } from '@/components/player/playerTypes';
import { BEGINNING } from '@/components/player/playerMachine';
import { mediaProgressRuntime, type MediaProgressUpdate } from '@/components/player/mediaProgressRuntime';
import {
  IN_PARTNER_APP,
  isWatchedToEnd,
  REPLAYED_SECONDS,
  resumePointOf,
  watchedSoFar,
} from '@/components/player/resumePoint';
import type { MediaProgressRecord } from '@/store/requests/titleRequests';
import { bringInTime } from '@/platform/askAgain';
import { episodeAfter, isSinglePiece } from './episodes';
import { currentId, lookForEarlyEpisode } from './partnerPlayback';
import { showingOn } from './playability';
import type { TitlePage } from '../titlePage';

/** Progress reported for titles in a partner's app, where the real one is unknown. */
const BEGUN_ELSEWHERE = {
  progress: 7,
  duration: IN_PARTNER_APP,
  is_watching: false,
  continue_watching: true,
};

/** Asks where the user stopped watching. Retries until the server knows or `isWanted` returns false. */
const bringPlace = (
  page: TitlePage,
  isWanted: () => boolean,
  isNews = (_kept: MediaProgressRecord) => true,
) =>
  bringInTime(async () => {
    const kept = await watchedSoFar(page.now().titleData);
    // If the episode was watched to its end, the next one may already be available.
    if (kept && isWatchedToEnd(kept)) await lookForEarlyEpisode(page, indexOf(page, kept));
    if (kept && isNews(kept) && isWanted()) tellResumePoint(page, kept);
    return kept !== undefined;
  }, isWanted);

/** Loads the resume point and, for a series, its episode. If that fails at first, it may still arrive later. */
export async function loadResumePoint(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  page.tell({ type: 'resumePointRequested' });
  await bringPlace(page, () => isNewest() && page.now().isPlaceUnknown);
}

/** For users who return to the app, and may have continued on another device, even with another episode. */
export async function renewResumePoint(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const isWanted = () => isNewest() && page.now().access === 'inPlan' && !page.now().isPlayRequested;
  if (isWanted()) await bringPlace(page, isWanted, ({ progress }) => !!Number(progress));
}

/** The longest wait for the resume point once the title could play. */
const PATIENCE = 3000;

/**
 * The user may have continued on another device since the page was opened. But the page keeps its own resume point if
 * there is no answer, or if that is about another episode or the end of this one: a whole family may share the account.
 */
export async function refreshResumePoint(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const kept = await Promise.race([
    watchedSoFar(page.now().titleData),
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), PATIENCE)),
  ]);
  if (!kept || !isNewest()) return;
  const { isPlaceUnknown } = page.now();
  const isNews = isPlaceUnknown ? Number(kept.progress) : isAboutPresent(page, kept) && resumePointOf(kept);
  if (isNews) tellResumePoint(page, kept);
  else if (isPlaceUnknown) page.tell({ type: 'resumePointKnown' });
}

const indexOf = (page: TitlePage, kept: MediaProgressRecord): number =>
  page.now().orderedEpisodes.findLastIndex(({ strimzo_id }) => strimzo_id && strimzo_id === kept.strimzo_id);

/** Whether the record is about the film, or about the episode that Play stands for. */
const isAboutPresent = (page: TitlePage, { strimzo_id }: MediaProgressRecord): boolean =>
  isSinglePiece(page.now().titleData) || !strimzo_id || strimzo_id === currentId(page);

function tellResumePoint(page: TitlePage, kept: MediaProgressRecord): void {
  if (page.now().isFullScreen) return goOnThere(page, kept);
  const last = indexOf(page, kept);
  const goesOnWith = isWatchedToEnd(kept) ? episodeAfter(page.now(), last) : last;
  page.tell({
    type: 'resumePointKnown',
    point: resumePointOf(kept),
    episodeIndex: last < 0 ? undefined : goesOnWith,
  });
}

/** For videos that have already started at 0. Progress in another episode changes nothing. */
function goOnThere(page: TitlePage, kept: MediaProgressRecord): void {
  if (!isAboutPresent(page, kept)) return;
  const point = resumePointOf(kept);
  page.tell({ type: 'resumePointKnown', point });
  page.player.current?.goOnAt(point?.progress ?? 0);
}

export function reportMediaProgress(page: TitlePage, { position, status, isLeaving }: WatchProgress): void {
  // Otherwise, the server would overwrite the position that it hasn't sent yet.
  if (page.now().isPlaceUnknown && position < BEGINNING) return;
  const { duration = Infinity, ended = false, paused = false } = status;
  const progress = Math.min(Math.max(position - REPLAYED_SECONDS, 0), duration);
  const point = { progress: Math.trunc(progress), duration: Math.trunc(status.duration ?? 0) };
  if (ended || isLeaving) page.tell({ type: 'resumePointKnown', point: ended ? undefined : point });
  const { videoMeta, titleData } = page.now();
  send(page, {
    strimzo_id: videoMeta.strimzoId || titleData.strimzo_id || '',
    progress,
    duration: status.duration,
    is_watching: !paused,
    continue_watching: !ended,
  });
}

export function reportPartnerApp(page: TitlePage): void {
  send(page, { strimzo_id: page.now().titleData.strimzo_id ?? '', ...BEGUN_ELSEWHERE });
}

type Progress = Omit<MediaProgressUpdate, 'provider' | 'is_partner_content' | 'content_type' | 'show_id'>;

function send(page: TitlePage, progress: Progress): void {
  const { _id, content_type } = page.now().titleData;
  void mediaProgressRuntime({
    ...progress,
    provider: showingOn(page.now())?.provider?._id,
    is_partner_content: true,
    content_type,
    // For everything except films, the server looks up the resume point by this ID.
    show_id: content_type === 'movie' ? null : (_id ?? null),
  });
}
