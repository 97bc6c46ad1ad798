import { useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { viewerId } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { mediaProgressRuntime } from '@/components/player/mediaProgressRuntime';
import { isFresh } from '@/components/player/freshAnswer';
import { openPartnerApp, UNAVAILABLE } from '@/components/player/openPartnerApp';
import { playbackRequest, wantsSignIn } from '@/components/player/playbackRequest';
import { playAction, playLabel } from '@/components/player/playPaths';
import { resumePointOf, watchedSoFar } from '@/components/player/resumePoint';
import type { PlaybackResponse, PlaybackSource, SportsRecord, WhereToWatchEntry } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { askStore } from '@/store/askStore';
import { getDeepLinkData } from '@/store/actions/titles';
import { setSyncSubscriptionScreen } from '@/store/actions/user';
import type { MatchPlayback } from '@/store/reducers/sports';
import type { RootState } from '@/store/rootReducers';
import { store } from '@/store/store';
import { otherwise } from '@/utils/caught';
import { showErrorMessage } from '@/utils/flashMessages';
import { notePress } from '@/utils/lastPress';
import { newestRun } from '@/utils/newestRun';

// Matches play in their partner's app. The partner's answer is kept with its match, as the page can move on to others.

/** Whether pressing Play does anything: open the app, or explain why nothing plays and retry. */
const canPress = ({ playback }: PlaybackResponse = {}) =>
  !playback?.length || ['DEEP_LINK', 'DEEP_LINK_WEB'].includes(playback[0].format ?? '');

function playbackOf({ deepLinkData }: RootState['sportsTournamentDetailsReducer'], match?: SportsRecord) {
  const { strimzoId, viewer } = deepLinkData;
  return strimzoId && strimzoId === match?.strimzo_id && viewer === viewerId() ? deepLinkData : undefined;
}

const playbackNow = (match: SportsRecord): MatchPlayback | undefined =>
  playbackOf(store.getState().sportsTournamentDetailsReducer, match);

/** Keeps a late answer about the previous match from replacing the current one. */
const requests = newestRun();

/** Asks the partner for links to the match. Returns whether there was an answer, even a refusal. */
async function requestMatchPlayerData(match: SportsRecord, showing?: WhereToWatchEntry): Promise<boolean> {
  if (!showing) return true;
  const isNewest = requests.begin();
  const viewer = viewerId();
  const answer = await askStore('REQUEST_VIDEOPLAYER_DATA', playbackRequest(showing, match)).catch(
    otherwise(undefined),
  );
  const known = answer ?? playbackNow(match)?.answer;
  if (isNewest())
    store.dispatch(getDeepLinkData({ strimzoId: match.strimzo_id, viewer, answer: known, at: Date.now() }));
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
    const kept = await watchedSoFar(match);
    setBegun((known) => ({ ...known, [id]: !!kept && !!resumePointOf(kept) }));
    return kept !== undefined;
  }, id);

  return {
    canPress: playback && canPress(playback.answer),
    needsSignIn: wantsSignIn(playback?.answer),
    isBegun: begun[id],
    links: playback?.answer?.playback,
  };
}

/** Progress reported for matches in partner apps, where the real one is unknown. */
const BEGUN = { progress: 7, duration: 20, is_watching: false, continue_watching: true } as const;

export async function playOnPartnerApp(match: SportsRecord, showing?: WhereToWatchEntry): Promise<void> {
  const links = await linksAfterPress(match, showing);
  if (!links) return;
  await mediaProgressRuntime({
    ...BEGUN,
    strimzo_id: match.strimzo_id ?? '',
    provider: showing?.provider?._id,
    is_partner_content: true,
    content_type: match.content_type,
  });
  openMatch(match, links, 'title_play');
}

export async function resumeOnPartnerApp(match: SportsRecord, showing?: WhereToWatchEntry): Promise<void> {
  const links = await linksAfterPress(match, showing);
  if (links) openMatch(match, links, 'title_resume');
}

/** The links into the partner's app, unless it refused. */
function linksTo(match: SportsRecord): PlaybackSource[] | undefined {
  const { success, playback } = playbackNow(match)?.answer ?? {};
  return success !== false && playback?.length ? playback : undefined;
}

/**
 * The same after the user pressed Play, with an error message if there are no links. Returns nothing if the user has
 * moved on in the meantime.
 */
async function linksAfterPress(
  match: SportsRecord,
  showing?: WhereToWatchEntry,
): Promise<PlaybackSource[] | undefined> {
  const isWanted = notePress();
  const pressedAt = Date.now();
  const { at = 0 } = playbackNow(match) ?? {};
  const about = match.strimzo_id;
  if (!isFresh({ about, at, isRefusal: !linksTo(match) }, { about, pressedAt }))
    await requestMatchPlayerData(match, showing);
  if (!isWanted()) return undefined;
  const links = linksTo(match);
  if (!links) showErrorMessage(playbackNow(match)?.answer?.message || UNAVAILABLE);
  return links;
}

function openMatch(match: SportsRecord, links: PlaybackSource[], event: 'title_play' | 'title_resume'): void {
  const { format = '', sports_category = '' } = match;
  if (match.where_to_watch?.length)
    analyticsTracker.track(event, {
      eventAction: playAction(match),
      eventLabel: playLabel(match, `${format},${sports_category}`, event === 'title_play' ? [10] : [10, 20]),
      eventValue: '',
      strimzo_id: String(match.strimzo_id ?? ''),
      previous_page_data: '',
    });
  store.dispatch(setSyncSubscriptionScreen(true));
  void openPartnerApp(links);
}
