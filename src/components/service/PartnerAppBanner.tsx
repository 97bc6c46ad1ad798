import { useEffect, useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AppText } from '@/components/ui/text/AppText';
import { titleDetailStyles as styles } from '@/components/title/facts/titleDetailStyles';
import type { PlaybackSource, WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import type { RootState } from '@/store/rootReducers';
import { IMAGES } from '@/theme/images';
import { dismissPartnerApp, getPartnerApp, hasOwnApp, isPartnerAppDismissed } from './partnerApp';

type PartnerAppBannerProps = {
  /** Nothing while it is unknown. */
  offer?: WhereToWatchEntry | null;
  /** Where the title plays in the app. */
  links?: PlaybackSource[] | null;
};

/** Recommends the app of the service that plays the title, to people whose plan carries it. */
export function PartnerAppBanner({ offer, links }: PartnerAppBannerProps) {
  const isPremiumUser = useSelector((state: RootState) => state.userProfileReducer.userInfo.isPremiumUser);
  const [shownFor, setShownFor] = useState<WhereToWatchEntry | null>(null);

  useEffect(() => {
    if (!offer || !hasOwnApp(offer)) return;
    let isCurrent = true;
    void isPartnerAppDismissed(offer).then((isDismissed) => {
      if (isCurrent && !isDismissed) setShownFor(offer);
    });
    return () => {
      isCurrent = false;
    };
  }, [offer]);

  if (!offer || shownFor !== offer || !isPremiumUser) return null;
  const dismiss = () => {
    setShownFor(null);
    void dismissPartnerApp(offer);
  };
  const press = async () => {
    // Somebody who has the app needs no advice.
    if (!(await getPartnerApp(offer, links))) dismiss();
  };
  return (
    <View style={styles.promoteWidgetBannerContainer}>
      <View style={styles.premiumBottomTab}>
        <TouchableOpacity accessibilityRole="button" onPress={() => void press()} style={own.texts}>
          <AppText
            text="For a better experience, download the"
            fontStyle="medium"
            numberOfLines={1}
            style={[styles.forBetter, own.text]}
          />
          <AppText
            text={`${offer.provider?.name} app`}
            fontStyle="bold"
            numberOfLines={1}
            style={[styles.forBetter, own.text]}
          />
        </TouchableOpacity>
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel="Close"
          hitSlop={12}
          onPress={dismiss}
          style={styles.premiumBottomBannerDismiss}
        >
          <Image
            source={IMAGES.close_white}
            contentFit="contain"
            style={styles.premiumBottomBannerDismissIcon}
          />
        </TouchableOpacity>
      </View>
    </View>
  );
}

const own = StyleSheet.create({ texts: { flex: 1, paddingRight: 20 }, text: { fontSize: 15 } });
