import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { openSportsRecord } from '@/components/title/openSportsRecord';
import { AppText } from '@/components/ui/text/AppText';
import { HiddenTitlesTab } from './HiddenTitlesTab';
import { LikedTitlesTab } from './LikedTitlesTab';
import type { UserListName } from '@/account/titles/userLists';
import { ProfileHeader } from './ProfileHeader';
import { useUserList } from './useUserList';
import { WatchlistTab } from './WatchlistTab';

export function UserProfileScreen() {
  const [selectedList, setSelectedList] = useState<UserListName>('watchlist');
  const watchlist = useUserList('watchlist');
  const liked = useUserList('liked');
  const hidden = useUserList('hidden');
  const openTitle = useOpenTitle();

  const { load: loadWatchlist } = watchlist;
  const { load: loadLiked } = liked;
  const { load: loadHidden } = hidden;
  const isFocused = useIsFocused();
  const returnCount = useAppReturnCount();
  // Another device may have changed the lists since the user last saw them.
  useEffect(() => {
    if (!isFocused) return;
    void loadLiked();
    void loadHidden();
    void loadWatchlist();
  }, [isFocused, returnCount, loadLiked, loadHidden, loadWatchlist]);

  const selectList = (name: UserListName) => {
    setSelectedList(name);
    void { watchlist, liked, hidden }[name].load();
    const screenView = SCREEN_VIEWS[name];
    if (screenView) void analyticsTracker.screenView(screenView);
  };

  return (
    <ScreenBackground>
      <ScreenHeader title={UI_TEXT.myProfile} />
      <ProfileHeader />
      <ListTabs selected={selectedList} onSelect={selectList} />
      <View style={styles.list}>
        {selectedList === 'watchlist' && <WatchlistTab list={watchlist} />}
        {selectedList === 'liked' && <LikedTitlesTab list={liked} openTitle={openTitle} />}
        {selectedList === 'hidden' && <HiddenTitlesTab list={hidden} openTitle={openTitle} />}
      </View>
    </ScreenBackground>
  );
}

/** The screen views to report when the user selects a tab. `WatchlistTab` reports its own. */
const SCREEN_VIEWS: { [Name in UserListName]?: string } = {
  liked: '/profile/Liked',
  hidden: '/profile/Hidden',
};

function useOpenTitle() {
  const navigation = useAppNavigation();
  return (title: TitleRecord) => {
    if (title.content_type === 'sport') return openSportsRecord(navigation, title);
    // `PROFILE_LIKED_MOVIES` is the name of the whole profile page.
    navigation.push('MovieDetail', getTitleDetailParams(title, SCREENS.PROFILE_LIKED_MOVIES));
  };
}

const TABS: UserListName[] = ['watchlist', 'liked', 'hidden'];

type ListTabsProps = { selected: UserListName; onSelect: (name: UserListName) => void };

const ListTabs = ({ selected, onSelect }: ListTabsProps) => (
  <View accessibilityRole="tablist" style={styles.tabs}>
    {TABS.map((name) => (
      <Touchable
        key={name}
        accessibilityRole="tab"
        aria-selected={name === selected}
        hitSlop={{ top: 10 }}
        onPress={() => onSelect(name)}
        style={styles.tab}
      >
        <AppText
          text={UI_TEXT[name]}
          fontStyle="semiBold"
          style={[styles.label, name === selected && styles.selectedLabel]}
        />
        <View style={[styles.underline, name === selected && styles.selectedUnderline]} />
      </Touchable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  tabs: {
    flexDirection: 'row',
    marginTop: moderateScale(18),
    marginBottom: moderateScale(12),
    borderBottomWidth: 1,
    borderBottomColor: color.line,
  },
  tab: { flex: 1, alignItems: 'center' },
  label: { marginBottom: moderateScale(10), color: color.captionText, fontSize: moderateScale(15) },
  selectedLabel: { color: color.white },
  underline: { alignSelf: 'stretch', height: 4, borderRadius: 2 },
  selectedUnderline: { backgroundColor: color.highlight },
  list: { flex: 1 },
});
