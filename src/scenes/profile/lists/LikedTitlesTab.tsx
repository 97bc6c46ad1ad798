import { useRef } from 'react';
import { createReactionHandlers } from '@/account/titles/listReactions';
import { hideTitle } from '@/account/titles/watchlistAndHidden';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { prepareCardRemoval } from '@/platform/cardRemoval';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleClickParams } from '@/utils/title/titleEvents';
import { getTrailerParams } from '@/utils/title/titleDetailParams';
import { formatMatchScore } from '@/utils/title/titleFacts';
import { getTitleSize } from '@/utils/values';
import { FeedCardButtons } from '@/components/feed/FeedCardButtons';
import { LikeFeedbackPrompt } from '@/components/feed/LikeFeedbackPrompt';
import { reportSportsRecordOpened } from '@/components/title/openSportsRecord';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import { SlidingRow } from '@/components/ui/scroll/SlidingRow';
import { getTitleKey } from './getTitleKey';
import { ProfileTitleList } from './ProfileTitleList';
import { ProfileTitleRow } from './ProfileTitleRow';
import { useDislikePrompt } from './useDislikePrompt';
import type { UserListState } from './useUserList';

const PROMPT = 'prompt';
const reactions = createReactionHandlers('liked');
const reportDislike = (title: TitleRecord) => reactions.report(title, 'dislike');

type LikedTitlesTabProps = { list: UserListState; openTitle: (title: TitleRecord) => void };

export function LikedTitlesTab({ list, openTitle }: LikedTitlesTabProps) {
  const navigation = useAppNavigation();
  const { promptIndex, showPrompt, closePrompt } = useDislikePrompt(reportDislike);
  const watchOptions = useRef<WatchOptionsSheetHandle>(null);
  const feed = {
    pageName: SCREENS.PROFILE_LIKED_MOVIES,
    showWatchOptions: (providers: WhereToWatchEntry[]) => watchOptions.current?.show({ providers }),
  };
  const entries: (TitleRecord | typeof PROMPT)[] = [...list.titles];
  // The prompt replaces the disliked title, which has left the list.
  if (promptIndex !== undefined) entries.splice(promptIndex, 0, PROMPT);

  const openLikedTitle = (title: TitleRecord) => {
    if (title.content_type === 'sport') reportSportsRecordOpened(title, '/user_profile');
    else reportClick(title);
    openTitle(title);
  };
  const removeLike = async (title: TitleRecord) => {
    const finishRemoval = prepareCardRemoval();
    await reactions.handleLikeAction(title);
    if (!title.liked) finishRemoval(`${title.name} removed from your likes`);
    await list.load();
  };
  const dislike = async (title: TitleRecord) => {
    showPrompt(title, list.titles.indexOf(title));
    // Unlike `handleDisLikeAction`, this doesn't report the dislike, because `useDislikePrompt` does.
    await reactions.handleCloseInfoCard(title);
    await list.load();
  };
  const playTrailer = (title: TitleRecord) => {
    analyticsTracker.track(title.content_type === 'show' ? 'show_watchtrailer' : 'movie_watchtrailer', {
      eventAction: 'liked/icon',
      eventValue: formatMatchScore(title.match_score),
    });
    navigation.push('Trailer', getTrailerParams(title, SCREENS.PROFILE_LIKED_MOVIES));
  };

  return (
    <>
      <ProfileTitleList
        list={list}
        entries={entries}
        countText={getTitleSize(list.titles)}
        getKey={(entry) => (entry === PROMPT ? PROMPT : getTitleKey(entry))}
        renderRow={(entry) =>
          entry === PROMPT ? (
            <LikeFeedbackPrompt showDisLikePopUp onClose={closePrompt} />
          ) : (
            <SlidingRow entryKey={getTitleKey(entry)}>
              <ProfileTitleRow title={entry} onPress={() => openLikedTitle(entry)}>
                <FeedCardButtons
                  title={entry}
                  feed={feed}
                  cardActions={{
                    like: () => void removeLike(entry),
                    dislike: () => void dislike(entry),
                    watchTrailer: () => playTrailer(entry),
                  }}
                  onHide={(title) => hideTitle(title, 'pageWithSports')}
                />
              </ProfileTitleRow>
            </SlidingRow>
          )
        }
      />
      <WatchOptionsSheet ref={watchOptions} />
    </>
  );
}

const CLICK_EVENTS: Record<string, string | undefined> = { movie: 'movie_click', show: 'show_click' };

function reportClick(title: TitleRecord): void {
  // Everything else, such as short films, is reported as sports.
  analyticsTracker.track(CLICK_EVENTS[title.content_type ?? ''] ?? 'sport_click', {
    ...getTitleClickParams(title),
    eventValue: '',
    previous_page_data: '/user_profile',
  });
}
