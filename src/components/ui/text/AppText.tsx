import { createContext, memo, useContext, type ReactNode } from 'react';
import { PixelRatio, StyleSheet, Text, type StyleProp, type TextProps, type TextStyle } from 'react-native';
import { MeasuredText } from '@/platform/MeasuredText';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { ignoreAccidentalTaps } from '@/utils/lastPress';

export type FontStyle = 'regular' | 'bold' | 'light' | 'medium' | 'semiBold' | 'extraBold';

export type AppTextProps = {
  text?: string | number | null;
  fontStyle?: FontStyle;
  /** Replaces the whole standard style, even if it only sets a margin. */
  style?: StyleProp<TextStyle>;
  /** Makes the text a heading, which screen readers can jump to. */
  heading?: 'page' | 'section';
  /** 0 for no limit. */
  numberOfLines?: number;
  /** Called with the visible lines whenever they change. */
  onTextLayout?: (lines: string[]) => void;
  children?: ReactNode;
  textProps?: TextProps;
};

const FONT_STYLES: Record<string, TextStyle | undefined> = {
  regular: Typography.FONT_REGULAR,
  bold: Typography.FONT_BOLD,
  light: Typography.FONT_LIGHT,
  medium: Typography.FONT_MEDIUM,
  semiBold: Typography.FONT_SEMI_BOLD,
  extraBold: Typography.FONT_EXTRA_BOLD,
};

/** The largest font scale that chips and buttons have room for. */
export const MAX_FONT_SCALE = 1.3;

// Android applies the limit to the font size, but not to line height and letter spacing. So the app scales all three
// itself if the user's font scale is larger.
const needsManualScaling = () => PixelRatio.getFontScale() > MAX_FONT_SCALE && platformName() === 'android';

function enlargeToMaxFontScale(style: StyleProp<TextStyle>): TextStyle {
  const { fontSize, lineHeight, letterSpacing, ...otherStyles } = StyleSheet.flatten(style);
  return {
    ...otherStyles,
    ...(fontSize && { fontSize: fontSize * MAX_FONT_SCALE }),
    ...(lineHeight && { lineHeight: lineHeight * MAX_FONT_SCALE }),
    ...(letterSpacing && { letterSpacing: letterSpacing * MAX_FONT_SCALE }),
  };
}

const InsideTextContext = createContext(false);

export const AppText = memo(function AppText({
  text = '',
  fontStyle = 'regular',
  style,
  heading,
  numberOfLines = 0,
  onTextLayout,
  children,
  textProps,
}: AppTextProps) {
  const isInsideText = useContext(InsideTextContext);
  const props: TextProps = {
    // Nested text inherits what it doesn't set itself.
    style: [
      !isInsideText && styles.base,
      FONT_STYLES[fontStyle] ?? Typography.FONT_REGULAR,
      style === undefined ? styles.standard : style,
      numberOfLines === 1 && spacePreservingStyle,
    ],
    numberOfLines,
    maxFontSizeMultiplier: MAX_FONT_SCALE,
    ellipsizeMode: 'tail',
    accessibilityRole: heading && 'header',
    // Only browsers support heading levels.
    ...(heading === 'section' && { 'aria-level': 2 }),
    children: (
      <>
        {text}
        {children != null && <InsideTextContext.Provider value>{children}</InsideTextContext.Provider>}
      </>
    ),
    ...textProps,
    onPress: ignoreAccidentalTaps(textProps?.onPress),
  };
  if (needsManualScaling())
    Object.assign(props, { allowFontScaling: false, style: enlargeToMaxFontScale(props.style) });
  return onTextLayout ? <MeasuredText {...props} onLinesChange={onTextLayout} /> : <Text {...props} />;
});

// Browsers drop the spaces at the ends of one-line text, which often separate it from other text in the row.
const spacePreservingStyle = { whiteSpace: 'pre' } as TextStyle;

const styles = StyleSheet.create({
  // Android would add padding above and below the letters, which moves them off centre in buttons.
  base: { color: color.white, fontSize: 14, includeFontPadding: false },
  standard: { color: color.white, fontSize: moderateScale(16) },
});
