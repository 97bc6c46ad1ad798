import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSubscribedServiceCheck } from '@/account/plans/useActivePlan';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { PlaybackSource, WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import { useIsOffline } from '@/platform/whenConnected';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { horizontalScale, moderateScale } from '@/theme/scale';
import {
  dismissAppBanner,
  openPartnerAppStorePage,
  hasRecommendedApp,
  checkIfAppBannerDismissed,
} from './partnerApp';

type PartnerAppBannerProps = {
  /** The service that plays the title or match, once it's known. */
  watchOption?: WhereToWatchEntry | null;
  /** The service's links to the title or match. The first one opens its app. */
  links?: PlaybackSource[] | null;
};

/** Recommends the app of the service that plays the title or match, to users whose plan includes that service. */
export function PartnerAppBanner({ watchOption, links }: PartnerAppBannerProps) {
  const hasService = useSubscribedServiceCheck();
  const isOffline = useIsOffline();
  const { bottom } = useSafeAreaInsets();
  const [recommendedWatchOption, setRecommendedWatchOption] = useState<WhereToWatchEntry | null>(null);
  // Keeps the banner hidden if a match reloads before the dismissal is saved on the device.
  const [dismissedService, setDismissedService] = useState<string>();

  useEffect(() => {
    if (!watchOption || !hasRecommendedApp(watchOption)) return;
    let isCurrent = true;
    void checkIfAppBannerDismissed(watchOption).then((isDismissed) => {
      if (isCurrent && !isDismissed) setRecommendedWatchOption(watchOption);
    });
    return () => {
      isCurrent = false;
    };
  }, [watchOption]);

  // Offline, users can't download an app, and the page shows its offline banner in the same position.
  if (isOffline) return null;
  if (!watchOption || recommendedWatchOption !== watchOption || !hasService(watchOption.provider))
    return null;
  if (dismissedService && dismissedService === watchOption.provider?.name) return null;
  const dismiss = () => {
    setDismissedService(watchOption.provider?.name);
    void dismissAppBanner(watchOption);
  };
  const openStorePage = async () => {
    // If the user already has the app, there is nothing left to recommend.
    if (!(await openPartnerAppStorePage(watchOption, links))) dismiss();
  };
  return (
    <View style={[styles.container, { marginBottom: bottom }]}>
      <View style={styles.bar}>
        <Touchable onPress={() => void openStorePage()} style={styles.textColumn}>
          <AppText
            text="For a better experience, download the"
            fontStyle="medium"
            numberOfLines={2}
            style={styles.text}
          />
          <AppText
            text={`${watchOption.provider?.name} app`}
            fontStyle="bold"
            numberOfLines={1}
            style={styles.text}
          />
        </Touchable>
        <Touchable accessibilityLabel="Close" hitSlop={12} onPress={dismiss} style={styles.close}>
          <Image source={IMAGES.close_white} contentFit="contain" style={styles.closeIcon} />
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { position: 'absolute', right: PAGE_MARGIN, bottom: moderateScale(8), left: PAGE_MARGIN },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: horizontalScale(55),
    paddingVertical: 4,
    paddingHorizontal: horizontalScale(12),
    borderRadius: horizontalScale(4),
    backgroundColor: color.offer,
  },
  textColumn: { flex: 1, paddingRight: 20 },
  text: { color: color.white, fontSize: moderateScale(15), textAlign: 'left' },
  close: { position: 'absolute', top: 10, right: 15 },
  closeIcon: { alignSelf: 'flex-end', width: 11, height: 11 },
});
