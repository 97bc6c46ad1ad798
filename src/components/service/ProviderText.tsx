import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { SCREENS } from '@/constants/screens';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { AppText, type AppTextProps } from '@/components/ui/text/AppText';
import { removeDuplicateNames } from '@/utils/values';
import { providerTextStyles } from './providerTextStyles';

type ProviderTextProps = Omit<AppTextProps, 'text' | 'style'> & {
  label?: string;
  /** Names of streaming services or genres. */
  providers?: string[] | null;
  /** Determines the layout: For You and "" show two names instead of one, and New shows no dot before the name. */
  pageName?: string;
  /** Shows only the names, without the label. */
  section?: boolean;
  /** Whether a tag for new episodes replaces the label. The name then has no dot before it. */
  isEpisodeData?: boolean;
  container?: StyleProp<ViewStyle>;
  providerTextStyle?: StyleProp<TextStyle>;
};

/** Shows a label, one or two names, and how many more there are. */
export const ProviderText = memo(function ProviderText({
  label,
  providers,
  pageName,
  section = false,
  isEpisodeData = false,
  container,
  providerTextStyle,
  ...textProps
}: ProviderTextProps) {
  // Leave out a name that is the same as the label.
  const names = removeDuplicateNames([label, ...(providers ?? [])]).slice(1);
  const showsTwoNames = pageName === SCREENS.FOR_YOU || pageName === '';
  const nameStyle = [providerTextStyles.name, providerTextStyle];
  const hiddenCount = names.length - (showsTwoNames ? 2 : 1);
  const hasNameAfterLabel = !showsTwoNames && !section && !!names[0];
  const hasDot = hasNameAfterLabel && pageName !== SCREENS.NEW && !isEpisodeData;
  const hiddenCountText = hiddenCount > 0 && (
    <AppText fontStyle="light" {...textProps} text={` +${hiddenCount}`} style={[nameStyle, styles.count]} />
  );

  const renderName = (content: string, style: StyleProp<TextStyle> = [nameStyle, styles.shrinking]) => (
    <AppText fontStyle="light" {...textProps} numberOfLines={1} text={content} style={style} />
  );

  const row = (
    <View style={[styles.row, hasDot ? styles.rowWithDot : container]}>
      {!section && (
        <AppText
          fontStyle="light"
          numberOfLines={1}
          text={label}
          style={[providerTextStyles.label, providerTextStyle, hasDot && styles.labelBesideDot]}
        />
      )}
      {showsTwoNames && !!names[0] && renderName(`${names[0]} `)}
      {showsTwoNames && !!names[1] && renderName(`· ${names[1]} `)}
      {!showsTwoNames && section && !!names[0] && renderName(` ${names[0]}`)}
      {hasNameAfterLabel && (
        <View style={styles.afterLabel}>
          {hasDot && <View style={styles.dot} />}
          {renderName(`${label ? ' ' : ''}${names[0]}`, [nameStyle, styles.nameAfterLabel])}
          {hiddenCountText}
        </View>
      )}
      {!hasNameAfterLabel && hiddenCountText}
    </View>
  );
  return hasDot ? <View style={[styles.frame, container]}>{row}</View> : row;
});

/** The width of the dot and the space before a name. */
const DOT_WIDTH = moderateScale(9);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  // A name that doesn't fit beside the label wraps to the next line, and its dot is clipped.
  frame: { overflow: 'hidden' },
  rowWithDot: { marginLeft: -DOT_WIDTH },
  labelBesideDot: { marginLeft: DOT_WIDTH },
  // Browsers shrink text in a row by default, but phones don't.
  shrinking: { flexShrink: 1 },
  count: { flexShrink: 0 },
  afterLabel: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  // A fractional size would turn the dot into an oval.
  dot: {
    width: Math.round(moderateScale(4)),
    height: Math.round(moderateScale(4)),
    borderRadius: moderateScale(2),
    marginHorizontal: moderateScale(1),
    marginTop: moderateScale(3),
    backgroundColor: color.separator,
  },
  nameAfterLabel: {
    flexShrink: 1,
    fontFamily: Typography.FONT_FAMILY_REGULAR,
    fontSize: moderateScale(11),
  },
});
