import { refreshPlans } from '@/account/plans/userPlans';
import { isPlanStillLoading } from '@/account/plans/useActivePlan';
import { hasSubscriberWatchOption, getPlanCoverage } from '@/account/plans/planCoverage';
import { openPlanOrPlansForTitle, openUpgradesForTitle } from '@/components/plan/openPlan';
import { canReuseResponse } from '@/components/player/partnerResponse';
import { openPartnerApp, VIDEO_UNAVAILABLE_MESSAGE } from '@/components/player/openPartnerApp';
import { hasRecommendedApp } from '@/components/service/partnerApp';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { EpisodeRecord } from '@/constants/records';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import { showErrorMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { matchYoutubeURL } from '@/utils/urls';
import { getFreeWatchOptions, getProviders, getWatchOptionLink } from '@/utils/title/watchOptions';
import { getNextEpisodeIndex } from './episodes';
import { leaveFullScreen, toggleFullScreen } from './fullScreen';
import { getCurrentStrimzoId, requestPartnerPlayback, titleAppLink } from './partnerPlayback';
import { getPlayableWatchOption } from './playability';
import type { PartnerPlaybackOutcome } from './playbackOutcome';
import { reportPlay, reportResume, reportSubscribeClick } from './playEvents';
import type { TitlePage } from '../titlePage';
import { refreshResumePointBeforePlay, reportPartnerAppStart } from './watchProgress';

const NEEDS_PLAN_MESSAGE = 'Subscribe to play this episode.';
const TOO_MANY_DEVICES_MESSAGE = 'Only five devices are allowed to watch movie at a time.';
const NEEDS_SIGN_IN_MESSAGE = 'Sign in required to access content';
const NEEDS_UPGRADE_MESSAGE = 'Upgrade the Plan to Watch';

/** Returns an error message if the user's plan doesn't include the title or hasn't loaded yet. */
function getPlanErrorMessage(page: TitlePage): string | undefined {
  const state = store.getState();
  if (isPlanStillLoading(state)) return TRY_AGAIN;
  const { isInUserPlan } = getPlanCoverage(page.getState().titleData, state.plansReducer.mySubscriptionPlans);
  return isInUserPlan ? undefined : NEEDS_PLAN_MESSAGE;
}

/** Opens the plans that include the title, for users without a paid plan. */
export function openPlansToBuy(page: TitlePage): void {
  const { titleData, plansToBuy } = page.getState();
  reportSubscribeClick(titleData);
  openPlanOrPlansForTitle(page.navigation, plansToBuy ?? [], titleData);
}

/** Opens the upgrades that include the title, for users whose paid plan doesn't. */
export const openUpgrades = (page: TitlePage) =>
  openUpgradesForTitle(page.navigation, page.getState().titleData);

/** Plays from the start, unless it turns out that the user has already watched a part of the title. */
export async function playTitle(page: TitlePage): Promise<void> {
  const { isResumePointPending } = page.getState();
  if (!(await waitUntilReadyToPlay(page, { shouldRefreshResumePoint: isResumePointPending }))) return;
  const message = page.getState().refusal?.message;
  if (message) showErrorAndRefreshPlans(page, message);
  else startPlayback(page, { isResumed: !!page.getState().resumePoint });
}

export async function resumeTitle(page: TitlePage): Promise<void> {
  if (await waitUntilReadyToPlay(page, { shouldRefreshResumePoint: true }))
    startPlayback(page, { isResumed: true });
}

/**
 * Waits for the partner's response, and requests a new one if it's outdated. Returns false if an earlier tap is still
 * being handled, or if the user has left the page or started an episode in the meantime.
 */
async function waitUntilReadyToPlay(
  page: TitlePage,
  { shouldRefreshResumePoint }: { shouldRefreshResumePoint: boolean },
): Promise<boolean> {
  if (page.getState().isPlayRequested) return false;
  const pressedAt = Date.now();
  page.dispatch({ type: 'playPressed' });
  const isStillWaiting = () => page.getState().isPlayRequested && !page.getState().isFullScreen;

  if (shouldRefreshResumePoint) await refreshResumePointBeforePlay(page);
  await waitForLatest(page, 'latestStreamRequest');
  const { partnerResponse } = page;
  if (
    isStillWaiting() &&
    partnerResponse &&
    !canReuseResponse(partnerResponse, { strimzoId: getCurrentStrimzoId(page), pressedAt })
  ) {
    void requestPartnerPlayback(page);
    await waitForLatest(page, 'latestStreamRequest');
  }
  return isStillWaiting();
}

/** Waits for the current request or update, and for any newer one that replaces it in the meantime. */
async function waitForLatest(
  page: TitlePage,
  key: 'latestStreamRequest' | 'latestPlayabilityUpdate',
): Promise<void> {
  let latest: unknown;
  while (page[key] !== latest) {
    latest = page[key];
    await latest;
  }
}

/** Shows why nothing plays. Also reloads the plans: if one has ended, the page then offers to renew it. */
function showErrorAndRefreshPlans(page: TitlePage, message: string): void {
  page.dispatch({ type: 'playRequestEnded' });
  showErrorMessage(message);
  void refreshPlans();
}

function startPlayback(page: TitlePage, { isResumed }: { isResumed: boolean }): void {
  const { titleData, refusal, partnerLinks, videoMeta, episodeIndex } = page.getState();
  // Make Premium reload its widgets.
  store.dispatch(setSyncSubscriptionScreen(true));
  const planErrorMessage = getPlanErrorMessage(page);
  if (planErrorMessage) return showErrorAndRefreshPlans(page, planErrorMessage);
  if (refusal?.isMaxDeviceReached) return showErrorAndRefreshPlans(page, TOO_MANY_DEVICES_MESSAGE);

  const isPlayable = !refusal && (partnerLinks || videoMeta.url);
  if (!isPlayable) {
    const watchOption = getPlayableWatchOption(page.getState()) ?? titleData.where_to_watch?.[0];
    const link = watchOption && hasRecommendedApp(watchOption) && getWatchOptionLink(watchOption);
    if (!link) return showErrorAndRefreshPlans(page, VIDEO_UNAVAILABLE_MESSAGE);
    page.dispatch({ type: 'playRequestEnded' });
    void openInAppBrowser(link);
    return;
  }

  if (isResumed) reportResume(page, titleData);
  else reportPlay(page, titleData, episodeIndex);
  if (!partnerLinks) return toggleFullScreen(page);
  page.dispatch({ type: 'playRequestEnded' });
  if (!isResumed) reportPartnerAppStart(page);
  void openPartnerApp(partnerLinks, titleAppLink(page));
}

/** Waits until the page knows what the user's plan covers. Returns false if the user has left the page by then. */
async function waitForPlayability(page: TitlePage): Promise<boolean> {
  page.dispatch({ type: 'playPressed' });
  await waitForLatest(page, 'latestPlayabilityUpdate');
  return page.getState().isPlayRequested;
}

export async function playEpisode(page: TitlePage, episode: EpisodeRecord): Promise<void> {
  const { titleData, orderedEpisodes } = page.getState();
  if (orderedEpisodes.length === 0) return;
  if (!hasSubscriberWatchOption(titleData)) return playWithoutPlan(page, episode);
  if (!page.playOfferKey && !(await waitForPlayability(page))) return;

  const { access, plansToBuy } = page.getState();
  if (!plansToBuy?.length && access !== 'inPlan') return playWithoutPlan(page, episode);

  const planErrorMessage = access === 'needsUpgrade' ? NEEDS_UPGRADE_MESSAGE : getPlanErrorMessage(page);
  if (!planErrorMessage) return requestAndPlayEpisode(page, orderedEpisodes.indexOf(episode));
  // Don't ask users to pay if this episode or the whole series is free somewhere.
  const freeLink = [episode, titleData]
    .flatMap((record) => getFreeWatchOptions(record).map(getWatchOptionLink))
    .find(Boolean);
  if (freeLink) openEpisodeLink(page, freeLink);
  else showErrorAndRefreshPlans(page, planErrorMessage);
}

/** Requests the episode and plays it. If the user taps another episode in the meantime, only that one plays. */
async function requestAndPlayEpisode(page: TitlePage, index: number): Promise<void> {
  const { titleData, orderedEpisodes } = page.getState();
  page.dispatch({ type: 'playPressed' });
  // If the episode has no ID, pass an empty one, because undefined would request the current episode.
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
      return showErrorAndRefreshPlans(page, getPlaybackRefusalMessage(outcome));
    case 'links':
      page.dispatch({ type: 'playRequestEnded' });
      leaveFullScreen(page);
      reportPlay(page, titleData, index);
      return openPartnerApp(outcome.links, titleAppLink(page));
    case 'stream':
      if (!page.getState().isFullScreen) toggleFullScreen(page);
      reportPlay(page, titleData, index);
  }
}

const getPlaybackRefusalMessage = (
  outcome: Extract<PartnerPlaybackOutcome, { kind: 'signIn' | 'refused' }>,
): string =>
  outcome.kind === 'signIn'
    ? NEEDS_SIGN_IN_MESSAGE
    : outcome.message || (outcome.isMaxDeviceReached ? TOO_MANY_DEVICES_MESSAGE : VIDEO_UNAVAILABLE_MESSAGE);

/** Requests a new stream after an interruption, as the URL may have expired. Returns whether it got one. */
export async function renewStream(page: TitlePage): Promise<boolean> {
  const { strimzoId } = page.getState().videoMeta;
  const outcome = await requestPartnerPlayback(page, { strimzoId });
  if (page.getState().isFullScreen && outcome?.kind === 'refused' && outcome.message) {
    leaveFullScreen(page);
    showErrorAndRefreshPlans(page, outcome.message);
  }
  return outcome?.kind === 'stream';
}

/** Plays the next episode, or leaves full screen if there is none. */
export async function playNextEpisode(page: TitlePage): Promise<void> {
  const { orderedEpisodes, episodeIndex } = page.getState();
  if (orderedEpisodes.length === 0) return;
  const nextIndex = getNextEpisodeIndex(page.getState(), episodeIndex);
  if (nextIndex > episodeIndex) await requestAndPlayEpisode(page, nextIndex);
  else leaveFullScreen(page);
  const newState = page.getState();
  // Users who have finished this episode want the next one, even if it can't be played at the moment.
  if (!newState.isFullScreen && !newState.resumePoint && newState.episodeIndex === episodeIndex)
    selectNextEpisode(page);
}

/** At the end of an episode, selects the next one, so that Play starts it if the user leaves full screen. */
export function selectNextEpisode(page: TitlePage): void {
  const { orderedEpisodes, episodeIndex, videoMeta } = page.getState();
  const episode = orderedEpisodes[episodeIndex];
  // The player may report the end of an episode twice. The second time, the next episode is already selected.
  if (!episode || episode.strimzo_id !== videoMeta.strimzoId) return;
  const index = getNextEpisodeIndex(page.getState(), episodeIndex);
  if (index === episodeIndex) return;
  page.dispatch({ type: 'episodeChosen', index });
  void requestPartnerPlayback(page);
}

/** Plays an episode that no plan includes: on YouTube for free, or on its service's site. */
function playWithoutPlan(page: TitlePage, { where_to_watch = [], watch_url }: EpisodeRecord): void {
  const seriesLinks = getProviders(page.getState().titleData).map(getWatchOptionLink);
  openEpisodeLink(page, [...where_to_watch.map(getWatchOptionLink), watch_url, ...seriesLinks].find(Boolean));
}

/** YouTube videos play at the top of the page. Other links open in the browser. */
function openEpisodeLink(page: TitlePage, link?: string): void {
  page.dispatch({ type: 'playRequestEnded' });
  const videoId = matchYoutubeURL(link);
  if (videoId) {
    page.dispatch({ type: 'youTubeEpisodeChosen', videoId });
    page.container.current?.scrollToTop();
  } else if (link) void openInAppBrowser(link);
  else showErrorMessage(VIDEO_UNAVAILABLE_MESSAGE);
}
