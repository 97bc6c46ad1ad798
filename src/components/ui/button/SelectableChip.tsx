import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Image, ImageBackground } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { getWebpUrl } from '@/utils/imageUrls';
import { AppText } from '../text/AppText';
import { Touchable } from './Touchable';

type SelectableChipProps = {
  title: string | number;
  enabled: boolean;
  onPress: () => void;
  subTitle?: string;
  /** Short text in a circle before the title. */
  circleIconText?: string;
  /** The style of that circle. */
  cardCircleView?: StyleProp<ViewStyle>;
  /** The URL of a logo before the title. */
  icon?: string;
  buttonStyle?: StyleProp<ViewStyle>;
  /** The style of the column that holds the title and subtitle. */
  textStyle?: StyleProp<ViewStyle>;
};

export const SelectableChip = memo(function SelectableChip({
  title,
  enabled: isSelected,
  onPress,
  subTitle,
  circleIconText,
  cardCircleView,
  icon,
  buttonStyle,
  textStyle,
}: SelectableChipProps) {
  return (
    <Touchable
      aria-selected={isSelected}
      onPress={onPress}
      style={[styles.chip, isSelected && styles.selectedChip, buttonStyle]}
    >
      <ImageBackground
        source={isSelected ? IMAGES.sq_active_bg : IMAGES.sq_bg}
        contentFit="fill"
        style={StyleSheet.absoluteFill}
      />
      {!!circleIconText && (
        <View
          style={[
            styles.circle,
            cardCircleView,
            isSelected ? styles.selectedCircle : styles.unselectedCircle,
          ]}
        >
          <AppText
            text={circleIconText}
            fontStyle={isSelected ? 'semiBold' : 'regular'}
            style={[styles.text, isSelected && styles.selectedCircleText]}
          />
        </View>
      )}
      {!!icon && (
        <Image
          source={{ uri: getWebpUrl(LOGO_SIZE.width, LOGO_SIZE.height, icon) }}
          contentFit="contain"
          style={styles.logo}
        />
      )}
      <View style={[styles.textColumn, textStyle]}>
        <AppText text={title} fontStyle="semiBold" style={[styles.text, isSelected && styles.selectedText]} />
        {!!subTitle && (
          <AppText
            text={subTitle}
            fontStyle={isSelected ? 'semiBold' : 'regular'}
            style={[styles.text, isSelected && styles.selectedSubTitle]}
          />
        )}
      </View>
    </Touchable>
  );
});

const CHIP_COLOR = color.card;
/** Wide enough to keep the name in the logo readable. */
const LOGO_SIZE = { width: moderateScale(48), height: moderateScale(32) };

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    width: layout.SCREEN_WIDTH / 2,
    minHeight: moderateScale(60),
    margin: moderateScale(5),
    paddingVertical: moderateScale(2),
    borderRadius: moderateScale(8),
    overflow: 'hidden',
    backgroundColor: CHIP_COLOR,
  },
  selectedChip: { backgroundColor: color.raisedButton },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(26),
    height: moderateScale(26),
    marginHorizontal: moderateScale(20),
    borderWidth: 1,
    borderRadius: moderateScale(17),
    borderColor: color.sheetLine,
  },
  unselectedCircle: { backgroundColor: color.background },
  selectedCircle: { backgroundColor: color.activeText },
  selectedCircleText: { color: CHIP_COLOR },
  logo: { ...LOGO_SIZE, marginHorizontal: moderateScale(8) },
  textColumn: { flex: 1, marginRight: moderateScale(3) },
  text: { color: color.captionText, fontSize: moderateScale(14) },
  selectedText: { color: color.activeText },
  selectedSubTitle: { color: color.white },
});
