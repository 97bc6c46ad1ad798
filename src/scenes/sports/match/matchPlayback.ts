import { useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { viewerId } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { mediaProgressRuntime } from '@/components/player/mediaProgressRuntime';
import { canReuseResponse } from '@/components/player/partnerResponse';
import { openPartnerApp, VIDEO_UNAVAILABLE_MESSAGE } from '@/components/player/openPartnerApp';
import { createPlaybackRequest, requiresSignIn } from '@/components/player/playbackRequest';
import { getPlayEventAction, getPlayEventLabel } from '@/components/player/playPaths';
import { getResumePoint, fetchWatchProgress } from '@/components/player/resumePoint';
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
import { createRunTracker } from '@/utils/runTracker';

// Matches play in their partner's app. The partner's answer is kept with its match, as the page can move on to others.

/** Whether pressing Play does anything: open the app, or explain why nothing plays and retry. */
const canPress = ({ playback }: PlaybackResponse = {}) =>
  !playback?.length || ['DEEP_LINK', 'DEEP_LINK_WEB'].includes(playback[0].format ?? '');

function playbackOf({ deepLinkData }: RootState['sportsTournamentDetailsReducer'], match?: SportsRecord) {
  const { strimzoId, userId } = deepLinkData;
  return strimzoId && strimzoId === match?.strimzo_id && userId === viewerId() ? deepLinkData : undefined;
}

const getPlayback = (match: SportsRecord): MatchPlayback | undefined =>
  playbackOf(store.getState().sportsTournamentDetailsReducer, match);

/** Keeps a late answer about the previous match from replacing the current one. */
const requests = createRunTracker();

/** Asks the partner for links to the match. Returns whether there was an answer, even a refusal. */
async function requestMatchPlayerData(match: SportsRecord, showing?: WhereToWatchEntry): Promise<boolean> {
  if (!showing) return true;
  const isNewest = requests.begin();
  const userId = viewerId();
  const answer = await dispatchRequest(
    'REQUEST_VIDEOPLAYER_DATA',
    createPlaybackRequest(showing, match),
  ).catch(fallbackTo(undefined));
  const known = answer ?? getPlayback(match)?.response;
  if (isNewest())
    store.dispatch(getDeepLinkData({ strimzoId: match.strimzo_id, userId, response: known, at: Date.now() }));
  return !!answer;
}

export function useMatchPlayback(
  match: SportsRecord | undefined,
  showing: WhereToWatchEntry | undefined,
  isInPlan: boolean,
) {
  const id = match?.strimzo_id ?? '';
  // Match data from a card may not include the partner.
  const partner = showing?.provider;
  const playback = useSelector((state: RootState) => playbackOf(state.sportsTournamentDetailsReducer, match));
  /** Keyed by match ID. */
  const [begun, setBegun] = useState<Record<string, boolean>>({});

  // Ask again on focus: a match opened on top of this one may have replaced its answer.
  const isFocused = useIsFocused();
  useLoad(
    async () => !match || !isInPlan || !isFocused || requestMatchPlayerData(match, showing),
    [id, partner?._id ?? partner?.name, isInPlan, isFocused].join(),
  );
  useLoad(async () => {
    if (!match) return true;
    const kept = await fetchWatchProgress(match);
    setBegun((known) => ({ ...known, [id]: !!kept && !!getResumePoint(kept) }));
    return kept !== undefined;
  }, id);

  return {
    canPress: playback && canPress(playback.response),
    needsSignIn: requiresSignIn(playback?.response),
    isBegun: begun[id],
    links: playback?.response?.playback,
  };
}

/** Progress reported for matches in partner apps, where the real one is unknown. */
const STARTED_PROGRESS = { progress: 7, duration: 20, is_watching: false, continue_watching: true } as const;

export async function playOnPartnerApp(match: SportsRecord, showing?: WhereToWatchEntry): Promise<void> {
  const links = await waitForPartnerLinks(match, showing);
  if (!links) return;
  await mediaProgressRuntime({
    ...STARTED_PROGRESS,
    strimzo_id: match.strimzo_id ?? '',
    provider: showing?.provider?._id,
    is_partner_content: true,
    content_type: match.content_type,
  });
  openMatch(match, links, 'title_play');
}

export async function resumeOnPartnerApp(match: SportsRecord, showing?: WhereToWatchEntry): Promise<void> {
  const links = await waitForPartnerLinks(match, showing);
  if (links) openMatch(match, links, 'title_resume');
}

/** The links into the partner's app, unless it refused. */
function getPartnerLinks(match: SportsRecord): PlaybackSource[] | undefined {
  const { success, playback } = getPlayback(match)?.response ?? {};
  return success !== false && playback?.length ? playback : undefined;
}

/**
 * The same after the user pressed Play, with an error message if there are no links. Returns nothing if the user has
 * moved on in the meantime.
 */
async function waitForPartnerLinks(
  match: SportsRecord,
  showing?: WhereToWatchEntry,
): Promise<PlaybackSource[] | undefined> {
  const isWanted = trackLatestPress();
  const pressedAt = Date.now();
  const { at = 0 } = getPlayback(match) ?? {};
  const about = match.strimzo_id;
  if (!canReuseResponse({ about, at, isRefusal: !getPartnerLinks(match) }, { about, pressedAt }))
    await requestMatchPlayerData(match, showing);
  if (!isWanted()) return undefined;
  const links = getPartnerLinks(match);
  if (!links) showErrorMessage(getPlayback(match)?.response?.message || VIDEO_UNAVAILABLE_MESSAGE);
  return links;
}

function openMatch(match: SportsRecord, links: PlaybackSource[], event: 'title_play' | 'title_resume'): void {
  const { format = '', sports_category = '' } = match;
  if (match.where_to_watch?.length)
    analyticsTracker.track(event, {
      eventAction: getPlayEventAction(match),
      eventLabel: getPlayEventLabel(
        match,
        `${format},${sports_category}`,
        event === 'title_play' ? [10] : [10, 20],
      ),
      eventValue: '',
      strimzo_id: String(match.strimzo_id ?? ''),
      previous_page_data: '',
    });
  store.dispatch(setSyncSubscriptionScreen(true));
  void openPartnerApp(links);
}
