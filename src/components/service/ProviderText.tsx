import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { SCREENS } from '@/constants/screens';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { AppText, type AppTextProps } from '@/components/ui/text/AppText';
import { uniqueWords } from '@/utils/values';
import { providerTextStyles } from './providerTextStyles';

type ProviderTextProps = Omit<AppTextProps, 'text' | 'style'> & {
  label?: string;
  /** Names of streaming services or genres. */
  providers?: string[] | null;
  pageName?: string;
  /** Names only, without the label. */
  section?: boolean;
  isEpisodeData?: boolean;
  container?: StyleProp<ViewStyle>;
  providerTextStyle?: StyleProp<TextStyle>;
};

/** Shows a label, the first names of a list and the number of further ones. */
export const ProviderText = memo(function ProviderText({
  label,
  providers,
  pageName,
  section = false,
  isEpisodeData = false,
  container,
  providerTextStyle,
  ...text
}: ProviderTextProps) {
  // The label may already contain the first name.
  const names = uniqueWords([label, ...(providers ?? [])]).slice(1);
  const isNewPage = pageName === SCREENS.NEW;
  const listsTwo = pageName === SCREENS.FOR_YOU || pageName === '';
  const nameStyle = [providerTextStyles.name, providerTextStyle];
  const hiddenNames = names.length - (listsTwo ? 2 : 1);
  const isAfterLabel = !listsTwo && !section && !!names[0];
  const hasDot = isAfterLabel && !isNewPage && !isEpisodeData;
  const count = hiddenNames > 0 && (
    <AppText fontStyle="light" {...text} text={` +${hiddenNames}`} style={[nameStyle, styles.count]} />
  );

  const name = (shown: string, style: StyleProp<TextStyle> = [nameStyle, styles.givesWay]) => (
    <AppText fontStyle="light" {...text} numberOfLines={1} text={shown} style={style} />
  );

  const row = (
    <View style={[styles.row, hasDot ? styles.pulledRow : container]}>
      {!section && (
        <AppText
          fontStyle="light"
          numberOfLines={1}
          text={label}
          style={[providerTextStyles.label, providerTextStyle, hasDot && styles.pushedLabel]}
        />
      )}
      {listsTwo && !!names[0] && name(`${names[0]} `)}
      {listsTwo && !!names[1] && name(`· ${names[1]} `)}
      {!listsTwo && section && !!names[0] && name(` ${names[0]}`)}
      {isAfterLabel && (
        <View style={styles.afterLabel}>
          {hasDot && <View style={styles.dot} />}
          {name(`${label ? ' ' : ''}${names[0]}`, [nameStyle, styles.nameAfterLabel])}
          {count}
        </View>
      )}
      {!isAfterLabel && count}
    </View>
  );
  return hasDot ? <View style={[styles.frame, container]}>{row}</View> : row;
});

/** The width of the dot and the space before a name. */
const DOT_ROOM = moderateScale(9);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  // A name that doesn't fit beside the label wraps to the next line, and its dot is clipped.
  frame: { overflow: 'hidden' },
  pulledRow: { marginLeft: -DOT_ROOM },
  pushedLabel: { marginLeft: DOT_ROOM },
  // In a row, texts only shrink by default in browsers.
  givesWay: { flexShrink: 1 },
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
