import { StyleSheet, View } from 'react-native';
import { reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { unhideTitle } from '@/account/titles/watchlistAndHidden';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SCREENS } from '@/constants/screens';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { getEventNameForAction } from '@/utils/title/titleEvents';
import { formatMatchScore, getTitleId } from '@/utils/title/titleFacts';
import { TitleOptionsButton } from '@/components/title/options/TitleOptionsButton';
import { AppButton } from '@/components/ui/button/AppButton';
import { SlidingRow } from '@/components/ui/scroll/SlidingRow';
import { getTitleSize } from '@/utils/values';
import { getTitleKey } from './getTitleKey';
import { profileListStyles } from './profileListStyles';
import { ProfileTitleList } from './ProfileTitleList';
import { ProfileTitleRow } from './ProfileTitleRow';
import type { UserListState } from './useUserList';

type HiddenTitlesTabProps = { list: UserListState; openTitle: (title: TitleRecord) => void };

/** The titles that the user has hidden from the rest of the app. */
export function HiddenTitlesTab({ list, openTitle }: HiddenTitlesTabProps) {
  const unhide = async (title: TitleRecord) => {
    reportUnhide(title);
    await unhideTitle(title);
    await list.load();
  };
  return (
    <ProfileTitleList
      list={list}
      entries={list.titles}
      countText={getTitleSize(list.titles)}
      getKey={getTitleKey}
      renderRow={(title) => (
        <SlidingRow entryKey={getTitleKey(title)}>
          <ProfileTitleRow title={title} onPress={() => openTitle(title)}>
            <View style={profileListStyles.actions}>
              <AppButton
                text="Unhide"
                onClick={() => void unhide(title)}
                buttonStyle={styles.unhideButton}
                textStyle={styles.unhideText}
              >
                <Image source={IMAGES.unhidden_icon} contentFit="contain" style={styles.icon} />
              </AppButton>
              <TitleOptionsButton
                item={title}
                unhide
                handleUnhide={() => void unhide(title)}
                style={profileListStyles.optionsButton}
              />
            </View>
          </ProfileTitleRow>
        </SlidingRow>
      )}
    />
  );
}

function reportUnhide(title: TitleRecord): void {
  const event = getEventNameForAction(title, 'unhide', { filmKinds: ['movie'] });
  analyticsTracker.track(event, {
    eventAction: 'profile_hidden',
    eventValue: formatMatchScore(title.match_score),
  });
  // `PROFILE_LIKED_MOVIES` is the name of the whole profile page.
  reportTitleEventToRecommender(event, title, SCREENS.PROFILE_LIKED_MOVIES, {
    title_name: title.name,
    title_id: getTitleId(title),
    event_location: SCREENS.PROFILE_LIKED_MOVIES,
  });
}

const styles = StyleSheet.create({
  unhideButton: {
    width: moderateScale(94),
    height: moderateScale(30),
    paddingHorizontal: 0,
    borderWidth: 1,
    borderColor: '#1F0C4B',
  },
  unhideText: { color: color.activeText, fontSize: moderateScale(12) },
  icon: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(5) },
});
