import { refreshPlans } from '@/account/plans/userPlans';
import { isPlanAwaited } from '@/account/plans/useActivePlan';
import { isIncludedInPlans, waysToWatch } from '@/account/plans/watching';
import { openPlansForTitle, openUpgrade } from '@/components/plan/openPlan';
import { isFresh } from '@/components/player/freshAnswer';
import { openPartnerApp, VIDEO_UNAVAILABLE_MESSAGE } from '@/components/player/openPartnerApp';
import { hasOwnApp } from '@/components/service/partnerApp';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { EpisodeRecord } from '@/constants/records';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import { showErrorMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { matchYoutubeURL } from '@/utils/urls';
import { freeShowings, getProviders, showingLink } from '@/utils/title/showings';
import { getNextEpisodeIndex } from './episodes';
import { leaveFullScreen, toggleFullScreen } from './fullScreen';
import { currentVideoId, requestPartnerPlayback, titleAppLink } from './partnerPlayback';
import { getPlayableShowing } from './playability';
import type { PartnerPlaybackOutcome } from './playbackAnswer';
import { trackPlay, trackResume, trackSubscribe } from './playEvents';
import type { TitlePage } from '../titlePage';
import { refreshResumePointBeforePlay, reportPartnerAppStart } from './watchProgress';

const NEEDS_PLAN = 'Subscribe to play this episode.';
const TOO_MANY_DEVICES = 'Only five devices are allowed to watch movie at a time.';
const NEEDS_SIGN_IN = 'Sign in required to access content';
const NEEDS_UPGRADE = 'Upgrade the Plan to Watch';

/** The service that Play stands for: the one that can play here, or else the first one. */
const getPlayableOrFirstShowing = (page: TitlePage) =>
  getPlayableShowing(page.getState()) ?? page.getState().titleData.where_to_watch?.[0];

/**
 * Returns why the user may not play the title, if so. Their plan may have ended since the page was opened, or may not
 * have loaded yet. In both cases, `refuse` loads the plans again.
 */
function missingPlanMessage(page: TitlePage): string | undefined {
  const state = store.getState();
  if (isPlanAwaited(state)) return TRY_AGAIN;
  const { isInPlan } = waysToWatch(page.getState().titleData, state.plansReducer.mySubscriptionPlans);
  return isInPlan ? undefined : NEEDS_PLAN;
}

export function subscribeToPlay(page: TitlePage): void {
  const { titleData, plansToBuy } = page.getState();
  trackSubscribe(titleData);
  openPlansForTitle(page.navigation, plansToBuy ?? [], titleData);
}

export const upgradePlan = (page: TitlePage) => openUpgrade(page.navigation, page.getState().titleData);

/** Plays from the start, unless it turns out that the user has already begun the title. */
export async function playTitle(page: TitlePage): Promise<void> {
  const prepare = page.getState().isResumePointUnknown ? refreshResumePointBeforePlay : undefined;
  if (!(await waitForPlayback(page, prepare))) return;
  const message = page.getState().refusal?.message;
  if (message) showPlaybackError(page, message);
  else start(page, { isResumed: !!page.getState().resumePoint });
}

/** Plays from where the user stopped. */
export async function resumeTitle(page: TitlePage): Promise<void> {
  if (await waitForPlayback(page, refreshResumePointBeforePlay)) start(page, { isResumed: true });
}

/**
 * Waits for an answer from the partner that is still fresh, and requests a new one if necessary. Returns false if the
 * user has left or is watching an episode by then.
 */
async function waitForPlayback(
  page: TitlePage,
  prepare?: (page: TitlePage) => Promise<void>,
): Promise<boolean> {
  if (page.getState().isPlayRequested) return false;
  const pressedAt = Date.now();
  page.dispatch({ type: 'playPressed' });
  const isAwaited = () => page.getState().isPlayRequested && !page.getState().isFullScreen;

  await prepare?.(page);
  await waitForLatest(page, 'pendingPlayback');
  const { partnerAnswer } = page;
  if (isAwaited() && partnerAnswer && !isFresh(partnerAnswer, { about: currentVideoId(page), pressedAt })) {
    void requestPartnerPlayback(page);
    await waitForLatest(page, 'pendingPlayback');
  }
  return isAwaited();
}

/** Waits for the work in flight, and for any that replaces it meanwhile. */
async function waitForLatest(page: TitlePage, work: 'pendingPlayback' | 'pendingDecision'): Promise<void> {
  let awaited: unknown;
  while (page[work] !== awaited) {
    awaited = page[work];
    await awaited;
  }
}

/** Says why nothing plays. Also reloads the plans: if one has ended, the page then offers to renew it. */
function showPlaybackError(page: TitlePage, message: string): void {
  page.dispatch({ type: 'waitEnded' });
  showErrorMessage(message);
  void refreshPlans();
}

function start(page: TitlePage, { isResumed }: { isResumed: boolean }): void {
  const { titleData, refusal, partnerLinks, videoMeta, episodeIndex } = page.getState();
  store.dispatch(setSyncSubscriptionScreen(true));
  const reason = missingPlanMessage(page);
  if (reason) return showPlaybackError(page, reason);
  if (refusal?.isMaxDeviceReached) return showPlaybackError(page, TOO_MANY_DEVICES);

  const isPlayable = !refusal && (partnerLinks || videoMeta.url);
  if (!isPlayable) {
    const showing = getPlayableOrFirstShowing(page);
    const link = showing && hasOwnApp(showing) && showingLink(showing);
    if (!link) return showPlaybackError(page, VIDEO_UNAVAILABLE_MESSAGE);
    page.dispatch({ type: 'waitEnded' });
    void openInAppBrowser(link);
    return;
  }

  if (isResumed) trackResume(page, titleData);
  else trackPlay(page, titleData, episodeIndex);
  if (!partnerLinks) return toggleFullScreen(page);
  page.dispatch({ type: 'waitEnded' });
  if (!isResumed) reportPartnerAppStart(page);
  void openPartnerApp(partnerLinks, titleAppLink(page));
}

/** After a tap that comes before the user's plans, waits for them. Returns whether the tap still counts. */
async function waitForPlayDecision(page: TitlePage): Promise<boolean> {
  page.dispatch({ type: 'playPressed' });
  await waitForLatest(page, 'pendingDecision');
  return page.getState().isPlayRequested;
}

/** Handles a tap on an episode. */
export async function playEpisode(page: TitlePage, episode: EpisodeRecord): Promise<void> {
  const { titleData, orderedEpisodes } = page.getState();
  if (orderedEpisodes.length === 0) return;
  if (!isIncludedInPlans(titleData)) return playElsewhere(page, episode);
  if (!page.decidedFor && !(await waitForPlayDecision(page))) return;

  const { access, plansToBuy } = page.getState();
  if (!plansToBuy?.length && access !== 'inPlan') return playElsewhere(page, episode);

  const reason = access === 'needsBiggerPlan' ? NEEDS_UPGRADE : missingPlanMessage(page);
  if (!reason) return playEpisodeAt(page, orderedEpisodes.indexOf(episode));
  // Users needn't pay if this episode or the whole series is free somewhere.
  const free = [episode, titleData].flatMap((shown) => freeShowings(shown).map(showingLink)).find(Boolean);
  if (free) openEpisode(page, free);
  else showPlaybackError(page, reason);
}

/** Requests the episode and plays it. A later tap on another one takes precedence. */
async function playEpisodeAt(page: TitlePage, index: number): Promise<void> {
  const { titleData, orderedEpisodes } = page.getState();
  page.dispatch({ type: 'playPressed' });
  // Without an ID, the episode can't be played. Undefined would request the current episode instead.
  const { strimzo_id: strimzoId = '' } = orderedEpisodes[index] ?? {};
  const outcome = await requestPartnerPlayback(page, { strimzoId, contentType: 'show' });
  // Select the episode even if the user left before it could play.
  if (outcome?.kind === 'stream' || outcome?.kind === 'links')
    page.dispatch({ type: 'episodeChosen', index });
  if (!page.getState().isPlayRequested) return;
  switch (outcome?.kind) {
    case 'signIn':
    case 'refused':
      leaveFullScreen(page);
      return showPlaybackError(page, refusalMessageOf(outcome));
    case 'links':
      page.dispatch({ type: 'waitEnded' });
      leaveFullScreen(page);
      trackPlay(page, titleData, index);
      return openPartnerApp(outcome.links, titleAppLink(page));
    case 'stream':
      if (!page.getState().isFullScreen) toggleFullScreen(page);
      trackPlay(page, titleData, index);
  }
}

const refusalMessageOf = (
  outcome: Extract<PartnerPlaybackOutcome, { kind: 'signIn' | 'refused' }>,
): string =>
  outcome.kind === 'signIn'
    ? NEEDS_SIGN_IN
    : outcome.message || (outcome.isMaxDeviceReached ? TOO_MANY_DEVICES : VIDEO_UNAVAILABLE_MESSAGE);

/** For streams that break off, as their URL may have expired. Returns whether there is a new one. */
export async function renewStream(page: TitlePage): Promise<boolean> {
  const { strimzoId } = page.getState().videoMeta;
  const outcome = await requestPartnerPlayback(page, { strimzoId });
  if (page.getState().isFullScreen && outcome?.kind === 'refused' && outcome.message) {
    leaveFullScreen(page);
    showPlaybackError(page, outcome.message);
  }
  return outcome?.kind === 'stream';
}

/** Plays the next episode, or leaves full screen if there is none. */
export async function playNextEpisode(page: TitlePage): Promise<void> {
  const { orderedEpisodes, episodeIndex } = page.getState();
  if (orderedEpisodes.length === 0) return;
  const next = getNextEpisodeIndex(page.getState(), episodeIndex);
  if (next > episodeIndex) await playEpisodeAt(page, next);
  else leaveFullScreen(page);
  const after = page.getState();
  // Users who have finished this episode want the next one, even if it can't be played at the moment.
  if (!after.isFullScreen && !after.resumePoint && after.episodeIndex === episodeIndex)
    offerNextEpisode(page);
}

/** Makes Play stand for the next episode when the user leaves at the end of one. */
export function offerNextEpisode(page: TitlePage): void {
  const { orderedEpisodes, episodeIndex, videoMeta } = page.getState();
  const episode = orderedEpisodes[episodeIndex];
  // The player may report the same end twice. By then, Play already stands for the next episode.
  if (!episode || episode.strimzo_id !== videoMeta.strimzoId) return;
  const index = getNextEpisodeIndex(page.getState(), episodeIndex);
  if (index === episodeIndex) return;
  page.dispatch({ type: 'episodeChosen', index });
  void requestPartnerPlayback(page);
}

/** Plays an episode that no plan includes: on YouTube for free, or on its service's site. */
function playElsewhere(page: TitlePage, { where_to_watch = [], watch_url }: EpisodeRecord): void {
  const ofSeries = getProviders(page.getState().titleData).map(showingLink);
  openEpisode(page, [...where_to_watch.map(showingLink), watch_url, ...ofSeries].find(Boolean));
}

/** YouTube videos play at the top of the page. Other links open in the browser. */
function openEpisode(page: TitlePage, link?: string): void {
  page.dispatch({ type: 'waitEnded' });
  const videoId = matchYoutubeURL(link);
  if (videoId) {
    page.dispatch({ type: 'youTubeEpisodeChosen', videoId });
    page.frame.current?.scrollToTop();
  } else if (link) void openInAppBrowser(link);
  else showErrorMessage(VIDEO_UNAVAILABLE_MESSAGE);
}
