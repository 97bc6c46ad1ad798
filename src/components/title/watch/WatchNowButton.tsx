import { memo } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { useCardPlanCoverage } from '@/account/plans/usePlanCoverage';
import { canOfferPlans } from '@/account/plans/planCoverage';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { openLink } from '@/platform/links';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { logIfBug } from '@/utils/caughtErrors';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { getProviders, getWatchOptionLink, sortProvidersByUserPreference } from '@/utils/title/watchOptions';
import { useStableCallback } from '@/utils/useStableCallback';
import { isEmptyObject } from '@/utils/values';
import { openPlansForTitle, openUpgradesForTitle } from '@/components/plan/openPlan';
import { IconTextButton } from '@/components/ui/button/IconTextButton';
import {
  reportSubscriptionJourneyStart,
  reportListicleWatchNowClick,
  reportWatchNowClick,
} from './watchNowEvents';
import { WATCH_ICONS, getWatchLabel, getWatchAction, type WatchAction } from './watchActions';

type WatchNowButtonProps = {
  item: TitleRecord;
  /** For analytics: the number of the last feed page that was loaded, and the title's 0-based position in the list. */
  currentPage?: number;
  cardIndex?: number;
  /** "listicleDetail" on a listicle's page. */
  pageTitle?: string;
  /** The name of the screen, for analytics. */
  source?: string;
  /** Lists the watch options in the screen's `WatchOptionsSheet`. */
  openWatchOptionSheet: (watchOptions: WhereToWatchEntry[]) => void;
};

/** Leads to the title's page, its services or the plans that include it. The label says which. */
export const WatchNowButton = memo(function WatchNowButton({
  item: title,
  currentPage,
  cardIndex = 0,
  pageTitle = '',
  source = '',
  openWatchOptionSheet,
}: WatchNowButtonProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const action = getWatchAction(title, useCardPlanCoverage(title));

  // With "Watchlist" as its source, the title's page doesn't count a tap on a service as a successful recommendation.
  const openTitle = () => navigation.push('MovieDetail', getTitleDetailParams(title, 'Watchlist'));
  const watchHandlers: Record<WatchAction, () => void> = {
    play: openTitle,
    watchFree: openTitle,
    upgrade: () => (canOfferPlans(title) ? openUpgradesForTitle(navigation, title) : openTitle()),
    subscribe() {
      if (!canOfferPlans(title)) return openTitle();
      if (routeName === 'ForYou') reportSubscriptionJourneyStart(title);
      openPlansForTitle(navigation, title);
    },
    openService() {
      const link = getWatchOptionLink(title.where_to_watch![0]);
      if (link) openLink(link).catch(logIfBug);
      else openTitle();
      if (pageTitle === 'listicleDetail' && !isEmptyObject(title)) reportListicleWatchNowClick(title);
    },
    chooseService() {
      const watchOptions = getProviders(title);
      // The title's page tells the user that the title is unavailable.
      if (!watchOptions.length) return openTitle();
      const { selectedProviders } = getOnboardingData(store.getState()).ottProviders;
      openWatchOptionSheet(sortProvidersByUserPreference(watchOptions, selectedProviders ?? []));
      void analyticsTracker.screenView('/watchnowdialog///', `/watchnowdialog//${source}`);
    },
  };

  const handlePress = useStableCallback(() => {
    void reportWatchNowClick(title, { routeName, currentPage, cardIndex });
    watchHandlers[action]();
  });

  return <WatchNowButtonView action={action} label={getWatchLabel(action, title)} onPress={handlePress} />;
});

/** On narrower screens, the label needs the icon's space. Large text increases this width. */
const MIN_WIDTH_FOR_ICON = 340;

type WatchNowButtonViewProps = { action: WatchAction; label: string; onPress: () => void };

const WatchNowButtonView = memo(function WatchNowButtonView({
  action,
  label,
  onPress,
}: WatchNowButtonViewProps) {
  const { fontScale } = useWindowDimensions();
  const icon = Scale.screenWidth >= MIN_WIDTH_FOR_ICON * fontScale && WATCH_ICONS[action];
  return (
    <IconTextButton
      title={label}
      item={icon ? { path: IMAGES[icon] } : {}}
      onPress={onPress}
      buttonProps={HIT_SLOP_PROPS}
      textFont="medium"
      textProps={{ numberOfLines: fontScale > 1 ? 2 : 1 }}
      style={styles.button}
      imageStyle={styles.icon}
      imageTint={color.black}
      resizeMode="contain"
      textStyle={styles.label}
    />
  );
});

const HIT_SLOP_PROPS = { hitSlop: { top: 7, bottom: 7 } };

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    // A long service name must not push the neighbouring buttons away.
    flexShrink: 1,
    maxWidth: '100%',
    minHeight: moderateScale(30),
    paddingVertical: moderateScale(4),
    paddingHorizontal: moderateScale(8),
    borderRadius: moderateScale(6),
    backgroundColor: color.activeText,
  },
  icon: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(6) },
  label: {
    flexShrink: 1,
    color: color.background,
    fontSize: moderateScale(12),
    textTransform: 'capitalize',
  },
});
