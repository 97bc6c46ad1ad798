import { refreshPlans } from '@/account/plans/ownPlans';
import { isPlanAwaited } from '@/account/plans/useGoodPlan';
import { isForPlans, waysToWatch } from '@/account/plans/watching';
import { openChoice, openUpgrade } from '@/components/plan/openPlan';
import { isFresh } from '@/components/player/freshAnswer';
import { openPartnerApp, UNAVAILABLE } from '@/components/player/openPartnerApp';
import { hasOwnApp } from '@/components/service/partnerApp';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { EpisodeRecord } from '@/constants/records';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import { store } from '@/store/store';
import { showErrorMessage, TRY_AGAIN } from '@/utils/flashMessages';
import { matchYoutubeURL } from '@/utils/webAddress';
import { freeShowings, getProviders, showingLink } from '@/utils/title/showings';
import { episodeAfter } from './episodes';
import { leaveFullScreen, toggleFullScreen } from './fullScreen';
import { currentId, requestPartnerPlayback, titleAppLink } from './partnerPlayback';
import { showingOn } from './playability';
import type { PartnerPlaybackOutcome } from './playbackAnswer';
import { trackPlay, trackResume, trackSubscribe } from './playEvents';
import type { TitlePage } from '../titlePage';
import { refreshResumePoint, reportPartnerApp } from './watchProgress';

const NEEDS_PLAN = 'Subscribe to play this episode.';
const TOO_MANY_DEVICES = 'Only five devices are allowed to watch movie at a time.';
const NEEDS_SIGN_IN = 'Sign in required to access content';
const NEEDS_UPGRADE = 'Upgrade the Plan to Watch';

/** The service that Play stands for: the one that can play here, or else the first one. */
const showingOf = (page: TitlePage) => showingOn(page.now()) ?? page.now().titleData.where_to_watch?.[0];

/**
 * Returns why the user may not play the title, if so. Their plan may have ended since the page was opened, or may not
 * have loaded yet. In both cases, `refuse` loads the plans again.
 */
function missingRight(page: TitlePage): string | undefined {
  const state = store.getState();
  if (isPlanAwaited(state)) return TRY_AGAIN;
  const { isInPlan } = waysToWatch(page.now().titleData, state.plansReducer.mySubscriptionPlans);
  return isInPlan ? undefined : NEEDS_PLAN;
}

export function subscribeToPlay(page: TitlePage): void {
  const { titleData, plansToBuy } = page.now();
  trackSubscribe(titleData);
  openChoice(page.navigation, plansToBuy ?? [], titleData);
}

export const upgradePlan = (page: TitlePage) => openUpgrade(page.navigation, page.now().titleData);

/** Plays from the start, unless it turns out that the user has already begun the title. */
export async function playTitle(page: TitlePage): Promise<void> {
  const prepare = page.now().isPlaceUnknown ? refreshResumePoint : undefined;
  if (!(await isReadyAfterPress(page, prepare))) return;
  const message = page.now().refusal?.message;
  if (message) refuse(page, message);
  else start(page, { isResumed: !!page.now().resumePoint });
}

/** Plays from where the user stopped. */
export async function resumeTitle(page: TitlePage): Promise<void> {
  if (await isReadyAfterPress(page, refreshResumePoint)) start(page, { isResumed: true });
}

/**
 * Waits for an answer from the partner that is still fresh, and requests a new one if necessary. Returns false if the
 * user has left or is watching an episode by then.
 */
async function isReadyAfterPress(
  page: TitlePage,
  prepare?: (page: TitlePage) => Promise<void>,
): Promise<boolean> {
  if (page.now().isPlayRequested) return false;
  const pressedAt = Date.now();
  page.tell({ type: 'playPressed' });
  const isAwaited = () => page.now().isPlayRequested && !page.now().isFullScreen;

  await prepare?.(page);
  await lastOf(page, 'pendingPlayback');
  const { partnerAnswer } = page;
  if (isAwaited() && partnerAnswer && !isFresh(partnerAnswer, { about: currentId(page), pressedAt })) {
    void requestPartnerPlayback(page);
    await lastOf(page, 'pendingPlayback');
  }
  return isAwaited();
}

/** Waits for the work in flight, and for any that replaces it meanwhile. */
async function lastOf(page: TitlePage, work: 'pendingPlayback' | 'pendingDecision'): Promise<void> {
  let awaited: unknown;
  while (page[work] !== awaited) {
    awaited = page[work];
    await awaited;
  }
}

/** Says why nothing plays. Also reloads the plans: if one has ended, the page then offers to renew it. */
function refuse(page: TitlePage, message: string): void {
  page.tell({ type: 'waitEnded' });
  showErrorMessage(message);
  void refreshPlans();
}

function start(page: TitlePage, { isResumed }: { isResumed: boolean }): void {
  const { titleData, refusal, partnerLinks, videoMeta, episodeIndex } = page.now();
  store.dispatch(setSyncSubscriptionScreen(true));
  const reason = missingRight(page);
  if (reason) return refuse(page, reason);
  if (refusal?.isMaxDeviceReached) return refuse(page, TOO_MANY_DEVICES);

  const isPlayable = !refusal && (partnerLinks || videoMeta.url);
  if (!isPlayable) {
    const showing = showingOf(page);
    const link = showing && hasOwnApp(showing) && showingLink(showing);
    if (!link) return refuse(page, UNAVAILABLE);
    page.tell({ type: 'waitEnded' });
    void openInAppBrowser(link);
    return;
  }

  if (isResumed) trackResume(page, titleData);
  else trackPlay(page, titleData, episodeIndex);
  if (!partnerLinks) return toggleFullScreen(page);
  page.tell({ type: 'waitEnded' });
  if (!isResumed) reportPartnerApp(page);
  void openPartnerApp(partnerLinks, titleAppLink(page));
}

/** After a tap that comes before the user's plans, waits for them. Returns whether the tap still counts. */
async function arePlansAwaited(page: TitlePage): Promise<boolean> {
  page.tell({ type: 'playPressed' });
  await lastOf(page, 'pendingDecision');
  return page.now().isPlayRequested;
}

/** Handles a tap on an episode. */
export async function playEpisode(page: TitlePage, episode: EpisodeRecord): Promise<void> {
  const { titleData, orderedEpisodes } = page.now();
  if (orderedEpisodes.length === 0) return;
  if (!isForPlans(titleData)) return playElsewhere(page, episode);
  if (!page.decidedFor && !(await arePlansAwaited(page))) return;

  const { access, plansToBuy } = page.now();
  if (!plansToBuy?.length && access !== 'inPlan') return playElsewhere(page, episode);

  const reason = access === 'needsBiggerPlan' ? NEEDS_UPGRADE : missingRight(page);
  if (!reason) return playEpisodeAt(page, orderedEpisodes.indexOf(episode));
  // Users needn't pay if this episode or the whole series is free somewhere.
  const free = [episode, titleData].flatMap((shown) => freeShowings(shown).map(showingLink)).find(Boolean);
  if (free) openEpisode(page, free);
  else refuse(page, reason);
}

/** Requests the episode and plays it. A later tap on another one takes precedence. */
async function playEpisodeAt(page: TitlePage, index: number): Promise<void> {
  const { titleData, orderedEpisodes } = page.now();
  page.tell({ type: 'playPressed' });
  // Without an ID, the episode can't be played. Undefined would request the current episode instead.
  const { strimzo_id: strimzoId = '' } = orderedEpisodes[index] ?? {};
  const outcome = await requestPartnerPlayback(page, { strimzoId, contentType: 'show' });
  // Select the episode even if the user left before it could play.
  if (outcome?.kind === 'stream' || outcome?.kind === 'links') page.tell({ type: 'episodeChosen', index });
  if (!page.now().isPlayRequested) return;
  switch (outcome?.kind) {
    case 'signIn':
    case 'refused':
      leaveFullScreen(page);
      return refuse(page, reasonOf(outcome));
    case 'links':
      page.tell({ type: 'waitEnded' });
      leaveFullScreen(page);
      trackPlay(page, titleData, index);
      return openPartnerApp(outcome.links, titleAppLink(page));
    case 'stream':
      if (!page.now().isFullScreen) toggleFullScreen(page);
      trackPlay(page, titleData, index);
  }
}

const reasonOf = (outcome: Extract<PartnerPlaybackOutcome, { kind: 'signIn' | 'refused' }>): string =>
  outcome.kind === 'signIn'
    ? NEEDS_SIGN_IN
    : outcome.message || (outcome.isMaxDeviceReached ? TOO_MANY_DEVICES : UNAVAILABLE);

/** For streams that break off, as their URL may have expired. Returns whether there is a new one. */
export async function renewStream(page: TitlePage): Promise<boolean> {
  const { strimzoId } = page.now().videoMeta;
  const outcome = await requestPartnerPlayback(page, { strimzoId });
  if (page.now().isFullScreen && outcome?.kind === 'refused' && outcome.message) {
    leaveFullScreen(page);
    refuse(page, outcome.message);
  }
  return outcome?.kind === 'stream';
}

/** Plays the next episode, or leaves full screen if there is none. */
export async function playNextEpisode(page: TitlePage): Promise<void> {
  const { orderedEpisodes, episodeIndex } = page.now();
  if (orderedEpisodes.length === 0) return;
  const next = episodeAfter(page.now(), episodeIndex);
  if (next > episodeIndex) await playEpisodeAt(page, next);
  else leaveFullScreen(page);
  const after = page.now();
  // Users who have finished this episode want the next one, even if it can't be played at the moment.
  if (!after.isFullScreen && !after.resumePoint && after.episodeIndex === episodeIndex)
    offerNextEpisode(page);
}

/** Makes Play stand for the next episode when the user leaves at the end of one. */
export function offerNextEpisode(page: TitlePage): void {
  const { orderedEpisodes, episodeIndex, videoMeta } = page.now();
  const episode = orderedEpisodes[episodeIndex];
  // The player may report the same end twice. By then, Play already stands for the next episode.
  if (!episode || episode.strimzo_id !== videoMeta.strimzoId) return;
  const index = episodeAfter(page.now(), episodeIndex);
  if (index === episodeIndex) return;
  page.tell({ type: 'episodeChosen', index });
  void requestPartnerPlayback(page);
}

/** Plays an episode that no plan includes: on YouTube for free, or on its service's site. */
function playElsewhere(page: TitlePage, { where_to_watch = [], watch_url }: EpisodeRecord): void {
  const ofSeries = getProviders(page.now().titleData).map(showingLink);
  openEpisode(page, [...where_to_watch.map(showingLink), watch_url, ...ofSeries].find(Boolean));
}

/** YouTube videos play at the top of the page. Other links open in the browser. */
function openEpisode(page: TitlePage, link?: string): void {
  page.tell({ type: 'waitEnded' });
  const videoId = matchYoutubeURL(link);
  if (videoId) {
    page.tell({ type: 'youTubeEpisodeChosen', videoId });
    page.frame.current?.scrollToTop();
  } else if (link) void openInAppBrowser(link);
  else showErrorMessage(UNAVAILABLE);
}
