import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES, type ImageName } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/text/AppText';
import { shareCatalogDetail } from './sharing';
import { reportHiddenToggle, reportShare } from './titleOptionsEvents';

type TitleOptionsMenuProps = {
  data: TitleRecord;
  /** Whether the title is in a list of hidden titles. */
  unhide: boolean;
  /** Called before the menu itself opens the share sheet. */
  onPressShare: () => void;
  onPressHide: () => void;
  onPressSimilarTitle: () => void;
};

export function TitleOptionsMenu({
  data: title,
  unhide,
  onPressShare,
  onPressHide,
  onPressSimilarTitle,
}: TitleOptionsMenuProps) {
  const { name: routeName } = useRoute();

  const shareTitle = () => {
    reportShare(title, routeName);
    onPressShare();
    // Deferred, because iOS would close the share sheet together with the menu and leave an invisible layer over the
    // app.
    setTimeout(() => shareCatalogDetail(title.name ?? '', title.permalink, title.posters?.[0]));
  };
  const toggleHidden = () => {
    reportHiddenToggle(title, routeName);
    onPressHide();
  };
  return (
    <View style={styles.menu}>
      <Option icon="share_icon" text="Share" onPress={shareTitle} />
      <Option icon="hide_white_icon" text={unhide ? 'Unhide' : 'Hide'} onPress={toggleHidden} />
      <Option icon="similarTitle_icon" text="Similar titles" onPress={onPressSimilarTitle} isLast />
    </View>
  );
}

type OptionProps = { icon: ImageName; text: string; onPress: () => void; isLast?: boolean };

/** Extends the touch area of an option over about half the gap to the next. */
const HIT_SLOP = { top: 7, bottom: 7 };

const Option = ({ icon, text, onPress, isLast }: OptionProps) => (
  <Touchable hitSlop={HIT_SLOP} onPress={onPress} style={[styles.option, !isLast && styles.withDivider]}>
    <Image source={IMAGES[icon]} tintColor={color.mutedText} contentFit="contain" style={styles.icon} />
    <AppText text={text} fontStyle="medium" style={styles.label} />
  </Touchable>
);

const styles = StyleSheet.create({
  menu: { gap: moderateScale(15), paddingHorizontal: moderateScale(20) },
  option: { flexDirection: 'row', alignItems: 'center', height: moderateScale(30) },
  withDivider: {
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: withOpacity(color.white, 0.21),
  },
  icon: { width: moderateScale(13), height: moderateScale(14), marginRight: moderateScale(12) },
  label: { color: color.white, fontSize: moderateScale(16) },
});
