import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { LabeledToggle } from '@/components/ui/button/LabeledToggle';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type RefineHeaderProps = {
  /** Shows "Clear" instead of "Select All", because all options are selected. */
  showClearOption: boolean;
  handleSelectAll: () => void;
  handleClearAction: () => void;
};

export const RefineHeader = ({ showClearOption, handleSelectAll, handleClearAction }: RefineHeaderProps) => (
  <View style={styles.header}>
    {showClearOption ? (
      <Touchable hitSlop={10} onPress={handleClearAction} style={styles.clear}>
        <Image source={IMAGES.clearIcon} contentFit="contain" style={styles.icon} />
        <AppText text={UI_TEXT.clear} style={styles.text} />
      </Touchable>
    ) : (
      <LabeledToggle title={UI_TEXT.selectAll} onChangeValue={handleSelectAll} />
    )}
  </View>
);

const styles = StyleSheet.create({
  header: { justifyContent: 'center' },
  clear: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: moderateScale(12), height: moderateScale(12) },
  text: { marginLeft: moderateScale(8), marginRight: moderateScale(10), fontSize: moderateScale(14) },
});
