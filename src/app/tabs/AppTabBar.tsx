import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TabName } from '@/constants/routeNames';
import { showInAppCampaign } from '@/platform/analytics/moEngage';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { TabBarItem } from './TabBarItem';

// The calendar (the tab `New`) has no button. Links and other pages open it.
const BUTTONS: {
  tab: TabName;
  label: string;
  icon: keyof typeof IMAGES;
  selectedIcon: keyof typeof IMAGES;
}[] = [
  { tab: 'HomeScreen', label: 'Home', icon: 'homeIcon', selectedIcon: 'homeIconSelected' },
  {
    tab: 'Premium',
    label: 'Premium',
    icon: 'subscriptionBottonIcon',
    selectedIcon: 'subscriptionBottonIconSelected',
  },
  { tab: 'ForYou', label: 'For You', icon: 'newForuLogo', selectedIcon: 'selectedForU' },
  { tab: 'SearchTab', label: 'Search', icon: 'inactiveSearchTab', selectedIcon: 'activeSearchTab' },
];

/** Gives the initial tab time to render. */
const HOME_PRELOAD_DELAY = 3000;

export function AppTabBar({ state, navigation }: BottomTabBarProps) {
  useEffect(showInAppCampaign, []);
  useEffect(() => {
    // Most users go to Home next, so it renders while they look at the initial tab.
    const timer = setTimeout(() => navigation.preload('HomeScreen'), HOME_PRELOAD_DELAY);
    return () => clearTimeout(timer);
  }, [navigation]);
  const currentTab = state.routes[state.index].name;
  const { bottom } = useSafeAreaInsets();
  // The height for iPhones includes the home indicator. On Android, the bar grows by the height of the navigation
  // buttons, which can be as tall as the bar itself.
  const height =
    platformName() === 'ios' && (isTallScreen || bottom > 0)
      ? BAR_HEIGHT_WITH_INDICATOR
      : BAR_HEIGHT + bottom;

  const openTab = (tab: TabName) => {
    const route = state.routes.find(({ name }) => name === tab);
    const pressEvent = navigation.emit({ type: 'tabPress', target: route?.key, canPreventDefault: true });
    if (tab !== currentTab && !pressEvent.defaultPrevented) navigation.navigate(tab, route?.params);
  };

  return (
    <View accessibilityRole="tablist" style={[styles.bar, { height, paddingBottom: bottom }]}>
      {BUTTONS.map(({ tab, label, icon, selectedIcon }) => (
        <Touchable
          key={tab}
          accessibilityRole="tab"
          aria-selected={tab === currentTab}
          accessibilityLabel={label}
          onPress={() => openTab(tab)}
          style={styles.button}
        >
          <TabBarItem
            focused={tab === currentTab}
            icon={IMAGES[tab === currentTab ? selectedIcon : icon]}
            label={label}
          />
        </Touchable>
      ))}
    </View>
  );
}

/** iPhones with a home indicator are taller than all others. */
const isTallScreen = Scale.screenHeight > 736;
const BAR_HEIGHT = moderateScale(64);
const BAR_HEIGHT_WITH_INDICATOR = moderateScale(84);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-around',
    width: '100%',
    backgroundColor: color.background,
  },
  button: { flex: 1, alignItems: 'center', justifyContent: 'center', height: '100%' },
});
