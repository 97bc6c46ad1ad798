import { View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { listReactions } from '@/account/listReactions';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { IMAGES } from '@/theme/images';
import { useAppNavigation } from '@/utils/appNavigation';
import { titleClickParams } from '@/utils/titleEvents';
import { scoreText, titleId } from '@/utils/titleFacts';
import { getProviders } from '@/utils/titleOffers';
import { FramedButton } from '@/components/feed/FeedCardButtons';
import { feedListStyles } from '@/components/feed/feedListStyles';
import { LikeFeedbackPrompt } from '@/components/feed/LikeFeedbackPrompt';
import { AddToWatchlistButton } from '@/components/title/AddToWatchlistButton';
import { openSport, reportSport } from '@/components/title/openSport';
import { TitleOptionsButton } from '@/components/title/TitleOptionsButton';
import { TrailerButton } from '@/components/title/TrailerButton';
import { WatchNowButton } from '@/components/title/WatchNowButton';
import { PopupFrame } from '@/components/ui/PopupFrame';
import { SlidingRow } from '@/components/ui/SlidingRow';
import { countText, keyOfTitle } from './listTexts';
import { profileListStyles as styles } from './profileListStyles';
import { ProfileTitleList } from './ProfileTitleList';
import { ProfileTitleRow } from './ProfileTitleRow';
import { useDislikePrompt } from './useDislikePrompt';
import type { OwnListState } from './useOwnList';

const PROMPT = 'prompt';
const reactions = listReactions('liked');
const reportDislike = (title: TitleRecord) => reactions.report(title, 'dislike');

type LikedTitlesTabProps = { list: OwnListState; openTitle: (title: TitleRecord) => void };

/** What the person liked, and what they can do with it now. */
export function LikedTitlesTab({ list, openTitle }: LikedTitlesTabProps) {
  const navigation = useAppNavigation();
  const { place, show, close } = useDislikePrompt(reportDislike);
  const entries: (TitleRecord | typeof PROMPT)[] = [...list.titles];
  // The disliked title has left the list; the prompt stands where it was.
  if (place !== undefined) entries.splice(place, 0, PROMPT);

  const open = (title: TitleRecord) => {
    if (title.content_type === 'sport') {
      reportSport(title, '/user_profile');
      openSport(navigation, title);
    } else {
      trackClick(title);
      openTitle(title);
    }
  };
  const removeLike = async (title: TitleRecord) => {
    await reactions.handleLikeAction(title);
    await list.load();
  };
  const dislike = async (title: TitleRecord) => {
    show(title, list.titles.indexOf(title));
    await reactions.handleCloseInfoCard(title);
    await list.load();
  };
  const playTrailer = (title: TitleRecord) => {
    analyticsTracker.track(title.content_type === 'show' ? 'show_watchtrailer' : 'movie_watchtrailer', {
      eventAction: 'liked/icon',
      eventValue: scoreText(title.match_score),
    });
    navigation.navigate('Trailer', {
      movieId: titleId(title),
      selectedIndex: 0,
      pageName: SCREENS.PROFILE_LIKED_MOVIES,
      contentType: title.content_type,
      movieOrShowName: title.name,
      item: title,
    });
  };

  return (
    <ProfileTitleList
      list={list}
      entries={entries}
      count={countText(list.titles.length)}
      keyOf={(entry) => (entry === PROMPT ? PROMPT : keyOfTitle(entry))}
      renderRow={(entry) =>
        entry === PROMPT ? (
          <View style={feedListStyles.promptBox}>
            <PopupFrame look="wide" handleCloseAction={close}>
              <LikeFeedbackPrompt showDisLikePopUp />
            </PopupFrame>
          </View>
        ) : (
          <SlidingRow of={keyOfTitle(entry)}>
            <ProfileTitleRow title={entry} onPress={() => open(entry)}>
              <LikedTitleButtons
                title={entry}
                onPressLike={() => void removeLike(entry)}
                onPressDislike={() => void dislike(entry)}
                onPressTrailer={() => playTrailer(entry)}
              />
            </ProfileTitleRow>
          </SlidingRow>
        )
      }
    />
  );
}

type ButtonsProps = Record<'onPressLike' | 'onPressDislike' | 'onPressTrailer', () => void> & {
  title: TitleRecord;
};

function LikedTitleButtons({ title, onPressLike, onPressDislike, onPressTrailer }: ButtonsProps) {
  const { name: routeName } = useRoute();
  const hasService = getProviders(title).length > 0;
  return (
    <>
      <View style={styles.actions}>
        <View style={feedListStyles.buttons}>
          <AddToWatchlistButton item={title} buttonName="foru" />
          <FramedButton label="Unlike" icon={IMAGES.likeNewButton} isActive onPress={onPressLike} />
          <FramedButton label="Dislike" icon={IMAGES.closeplus} onPress={onPressDislike} />
        </View>
        {!!title.videos_trailers?.length && <TrailerButton onPress={onPressTrailer} />}
      </View>
      <View style={styles.actions}>
        {hasService && title.content_type !== 'sport' && (
          <View style={feedListStyles.watchNow}>
            <WatchNowButton item={title} source={routeName} />
          </View>
        )}
        <TitleOptionsButton item={title} style={[styles.options, hasService && styles.optionsAfterButton]} />
      </View>
    </>
  );
}

const CLICKS: Record<string, string | undefined> = { movie: 'movie_click', show: 'show_click' };

function trackClick(title: TitleRecord): void {
  // Short films and whatever else is neither a film nor a show are counted with the sports.
  analyticsTracker.track(CLICKS[title.content_type ?? ''] ?? 'sport_click', {
    ...titleClickParams(title),
    eventValue: '',
    previous_page_data: '/user_profile',
  });
}
