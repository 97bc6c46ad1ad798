import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { findFreeYouTubeOption } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { IconTextButton } from '@/components/ui/button/IconTextButton';
import { uniqueBy } from '@/utils/values';

type QuickViewWatchOptionsProps = {
  /** The tapped card's record, so that the buttons don't change when the server's record arrives. */
  title?: TitleRecord;
  onWatch: (watchOption: WhereToWatchEntry) => void;
};

export function QuickViewWatchOptions({ title, onWatch }: QuickViewWatchOptionsProps) {
  const youTubeOption = findFreeYouTubeOption(title);
  if (youTubeOption) {
    return <WideButton title={UI_TEXT.playNow} icon="play" onPress={() => onWatch(youTubeOption)} />;
  }
  return (
    <View style={styles.strip}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.tiles}>
        {uniqueBy(title?.where_to_watch ?? [], getLabelKey).map((watchOption, index) => (
          <WatchOptionButton key={index} watchOption={watchOption} onPress={() => onWatch(watchOption)} />
        ))}
      </ScrollView>
    </View>
  );
}

/** Identifies what a button shows. A service may list HD and SD separately, but gets only one button for both. */
const getLabelKey = ({ provider, subscription_type }: WhereToWatchEntry) =>
  `${provider?.name} ${subscription_type === 'free'}`;

function WatchOptionButton({
  watchOption,
  onPress,
}: {
  watchOption: WhereToWatchEntry;
  onPress: () => void;
}) {
  return (
    <Touchable
      accessibilityLabel={`${UI_TEXT.playNow}, ${watchOption.provider?.name}`}
      onPress={onPress}
      style={styles.tile}
    >
      <ServiceLogo service={watchOption.provider} contentFit="contain" style={styles.logo} />
      <View style={styles.textColumn}>
        {watchOption.subscription_type === 'free' && (
          <View style={styles.freeBadge}>
            <AppText text={UI_TEXT.free} fontStyle="medium" style={styles.freeText} />
          </View>
        )}
        <AppText text={UI_TEXT.playNow} fontStyle="medium" style={styles.playText} />
      </View>
    </Touchable>
  );
}

const ICON_KEYS = { play: 'PlayIconw', info: 'At75m9' } as const;

type WideButtonProps = { title: string; icon: keyof typeof ICON_KEYS; onPress: () => void };

export const WideButton = ({ title, icon, onPress }: WideButtonProps) => (
  <IconTextButton
    title={title}
    item={{ path: IMAGES[ICON_KEYS[icon]] }}
    imageTint={color.white}
    onPress={onPress}
    style={styles.wideButton}
    imageStyle={styles.wideIcon}
    textFont="semiBold"
    textStyle={styles.wideText}
  />
);

const styles = StyleSheet.create({
  strip: { height: moderateScale(76), borderTopWidth: 1, borderColor: color.lineOnWhite },
  tiles: { alignItems: 'center', gap: moderateScale(10), paddingHorizontal: PAGE_MARGIN },
  tile: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(6),
    width: moderateScale(109),
    height: moderateScale(58),
    borderRadius: moderateScale(8),
    backgroundColor: color.blockOnWhite,
  },
  logo: { width: 40, height: 40, borderRadius: 6 },
  textColumn: { alignItems: 'flex-start', gap: moderateScale(3) },
  freeBadge: { paddingHorizontal: moderateScale(5), borderRadius: 3, backgroundColor: color.accent },
  freeText: { color: color.background, fontSize: moderateScale(9) },
  playText: { color: color.background, fontSize: moderateScale(11) },

  wideButton: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(8),
    height: moderateScale(55),
    marginVertical: moderateScale(10),
    marginHorizontal: PAGE_MARGIN,
    borderRadius: moderateScale(8),
    backgroundColor: color.activeOnWhite,
  },
  wideIcon: { width: moderateScale(18), height: moderateScale(18) },
  wideText: { color: color.white, fontSize: moderateScale(16) },
});
