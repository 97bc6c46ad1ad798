import { useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { getPlaybackUserId } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { mediaProgressRuntime } from '@/components/player/mediaProgressRuntime';
import { canReuseResponse } from '@/components/player/partnerResponse';
import { openPartnerApp, VIDEO_UNAVAILABLE_MESSAGE } from '@/components/player/openPartnerApp';
import { createPlaybackRequest, requiresSignIn } from '@/components/player/playbackRequest';
import { getPlayEventAction, getPlayEventLabel } from '@/components/player/playPaths';
import { getResumePoint, fetchSavedProgress } from '@/components/player/resumePoint';
import type { PlaybackResponse, PlaybackSource, SportsRecord, WhereToWatchEntry } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { dispatchRequest } from '@/store/dispatchRequest';
import { getDeepLinkData } from '@/store/actions/titles';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import type { MatchPlayback } from '@/store/reducers/sports';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { showErrorMessage } from '@/utils/flashMessages';
import { trackLatestPress } from '@/utils/lastPress';
import { createTaskTracker } from '@/utils/taskTracker';

// Matches play in the partner's app. The partner's response is stored with the ID of its match, because the page can
// switch to another match.

/** Whether tapping Play has any effect. Without links, it requests new ones, and shows an error if there are none. */
const canPressPlay = ({ playback }: PlaybackResponse = {}) =>
  !playback?.length || ['DEEP_LINK', 'DEEP_LINK_WEB'].includes(playback[0].format ?? '');

function selectPlayback({ deepLinkData }: RootState['sportsTournamentDetailsReducer'], match?: SportsRecord) {
  const { strimzoId, userId } = deepLinkData;
  return strimzoId && strimzoId === match?.strimzo_id && userId === getPlaybackUserId()
    ? deepLinkData
    : undefined;
}

const getStoredPlayback = (match: SportsRecord): MatchPlayback | undefined =>
  selectPlayback(store.getState().sportsTournamentDetailsReducer, match);

/** Detects late responses for a previous match, which must not replace those for the current one. */
const requestTracker = createTaskTracker();

/** Requests and stores the partner's links to the match. Returns false only if the server didn't respond. */
async function requestMatchPlayerData(
  match: SportsRecord,
  watchOption?: WhereToWatchEntry,
): Promise<boolean> {
  if (!watchOption) return true;
  const isLatest = requestTracker.start();
  const userId = getPlaybackUserId();
  const response = await dispatchRequest(
    'REQUEST_VIDEOPLAYER_DATA',
    createPlaybackRequest(watchOption, match),
  ).catch(fallbackTo(undefined));
  const latestResponse = response ?? getStoredPlayback(match)?.response;
  if (isLatest())
    store.dispatch(
      getDeepLinkData({
        strimzoId: match.strimzo_id,
        userId,
        response: latestResponse,
        receivedAt: Date.now(),
      }),
    );
  return !!response;
}

export function useMatchPlayback(
  match: SportsRecord | undefined,
  watchOption: WhereToWatchEntry | undefined,
  isInUserPlan: boolean,
) {
  const id = match?.strimzo_id ?? '';
  // A match opened from a card may lack its partner, so the links are only requested once the partner is known.
  const partner = watchOption?.provider;
  const storedPlayback = useSelector((state: RootState) =>
    selectPlayback(state.sportsTournamentDetailsReducer, match),
  );
  const [hasStartedWatchingById, setHasStartedWatchingById] = useState<Record<string, boolean>>({});

  // Request the links again on focus, because a match opened on top of this one may have replaced them.
  const isFocused = useIsFocused();
  useLoad(
    async () => !match || !isInUserPlan || !isFocused || requestMatchPlayerData(match, watchOption),
    [id, partner?._id ?? partner?.name, isInUserPlan, isFocused].join(),
  );
  useLoad(async () => {
    if (!match) return true;
    const savedProgress = await fetchSavedProgress(match);
    setHasStartedWatchingById((previous) => ({
      ...previous,
      [id]: !!savedProgress && !!getResumePoint(savedProgress),
    }));
    return savedProgress !== undefined;
  }, id);

  return {
    canPressPlay: storedPlayback && canPressPlay(storedPlayback.response),
    needsSignIn: requiresSignIn(storedPlayback?.response),
    hasStartedWatching: hasStartedWatchingById[id],
    links: storedPlayback?.response?.playback,
  };
}

/** The progress to report when the user plays a match in the partner's app, because the real progress is unknown. */
const ASSUMED_PROGRESS = { progress: 7, duration: 20, is_watching: false, continue_watching: true } as const;

export async function playOnPartnerApp(match: SportsRecord, watchOption?: WhereToWatchEntry): Promise<void> {
  const links = await getLinksOrShowError(match, watchOption);
  if (!links) return;
  await mediaProgressRuntime({
    ...ASSUMED_PROGRESS,
    strimzo_id: match.strimzo_id ?? '',
    provider: watchOption?.provider?._id,
    is_partner_content: true,
    content_type: match.content_type,
  });
  openMatchInPartnerApp(match, links, 'title_play');
}

export async function resumeOnPartnerApp(
  match: SportsRecord,
  watchOption?: WhereToWatchEntry,
): Promise<void> {
  const links = await getLinksOrShowError(match, watchOption);
  if (links) openMatchInPartnerApp(match, links, 'title_resume');
}

/** Returns the links to the partner's app, unless the partner refused to play the match. */
function getPartnerLinks(match: SportsRecord): PlaybackSource[] | undefined {
  const { success, playback } = getStoredPlayback(match)?.response ?? {};
  return success !== false && playback?.length ? playback : undefined;
}

/**
 * Returns the links after a tap on Play or Resume, and requests new ones if necessary. If there are none, shows an
 * error message. If the user has moved on in the meantime, returns undefined without a message.
 */
async function getLinksOrShowError(
  match: SportsRecord,
  watchOption?: WhereToWatchEntry,
): Promise<PlaybackSource[] | undefined> {
  const isLatestPress = trackLatestPress();
  const pressedAt = Date.now();
  const { receivedAt = 0 } = getStoredPlayback(match) ?? {};
  const strimzoId = match.strimzo_id;
  if (
    !canReuseResponse({ strimzoId, receivedAt, isRefusal: !getPartnerLinks(match) }, { strimzoId, pressedAt })
  )
    await requestMatchPlayerData(match, watchOption);
  if (!isLatestPress()) return undefined;
  const links = getPartnerLinks(match);
  if (!links) showErrorMessage(getStoredPlayback(match)?.response?.message || VIDEO_UNAVAILABLE_MESSAGE);
  return links;
}

function openMatchInPartnerApp(
  match: SportsRecord,
  links: PlaybackSource[],
  event: 'title_play' | 'title_resume',
): void {
  const { format = '', sports_category = '' } = match;
  if (match.where_to_watch?.length)
    analyticsTracker.track(event, {
      eventAction: getPlayEventAction(match),
      eventLabel: getPlayEventLabel(event, match, `${format},${sports_category}`),
      eventValue: '',
      strimzo_id: String(match.strimzo_id ?? ''),
      previous_page_data: '',
    });
  store.dispatch(setSyncSubscriptionScreen(true));
  void openPartnerApp(links);
}
