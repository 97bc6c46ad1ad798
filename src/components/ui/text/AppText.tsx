import { createContext, memo, useContext, type ReactNode } from 'react';
import { PixelRatio, StyleSheet, Text, type StyleProp, type TextProps, type TextStyle } from 'react-native';
import { MeasuredText } from '@/platform/MeasuredText';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { whenMeant } from '@/utils/lastPress';

export type FontStyle = 'regular' | 'bold' | 'light' | 'medium' | 'semiBold' | 'extraBold';

export type AppTextProps = {
  text?: string | number | null;
  fontStyle?: FontStyle;
  /** Replaces the white 16 look as a whole, also when it only sets a margin. */
  style?: StyleProp<TextStyle>;
  /** Screen readers can jump from one to the next. */
  heading?: 'page' | 'section';
  /** 0 for no limit. */
  numberOfLines?: number;
  /** Hears the visible lines of the text whenever they change. */
  onTextLayout?: (lines: string[]) => void;
  children?: ReactNode;
  textProps?: TextProps;
};

const FACES: Record<string, TextStyle | undefined> = {
  regular: Typography.FONT_REGULAR,
  bold: Typography.FONT_BOLD,
  light: Typography.FONT_LIGHT,
  medium: Typography.FONT_MEDIUM,
  semiBold: Typography.FONT_SEMI_BOLD,
  extraBold: Typography.FONT_EXTRA_BOLD,
};

/** Phones enlarge texts for those who wish it. Chips and buttons have room for this much. */
export const LARGEST = 1.3;

// Android keeps the letters to the limit, but not their lines and gaps. Beyond it, the app enlarges all three.
const isBeyondLimit = () => PixelRatio.getFontScale() > LARGEST && platformName() === 'android';

function enlarged(style: StyleProp<TextStyle>): TextStyle {
  const { fontSize, lineHeight, letterSpacing, ...look } = StyleSheet.flatten(style);
  return {
    ...look,
    ...(fontSize && { fontSize: fontSize * LARGEST }),
    ...(lineHeight && { lineHeight: lineHeight * LARGEST }),
    ...(letterSpacing && { letterSpacing: letterSpacing * LARGEST }),
  };
}

const InsideText = createContext(false);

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
  const isInsideText = useContext(InsideText);
  const props: TextProps = {
    // A text inside another one takes over what it does not set itself.
    style: [
      !isInsideText && styles.bare,
      FACES[fontStyle] ?? Typography.FONT_REGULAR,
      style === undefined ? styles.standard : style,
      numberOfLines === 1 && keepsBlanks,
    ],
    numberOfLines,
    maxFontSizeMultiplier: LARGEST,
    ellipsizeMode: 'tail',
    accessibilityRole: heading && 'header',
    // Browsers alone know levels of headings.
    ...(heading === 'section' && { 'aria-level': 2 }),
    children: (
      <>
        {text}
        {children != null && <InsideText.Provider value>{children}</InsideText.Provider>}
      </>
    ),
    ...textProps,
    onPress: whenMeant(textProps?.onPress),
  };
  if (isBeyondLimit()) Object.assign(props, { allowFontScaling: false, style: enlarged(props.style) });
  return onTextLayout ? <MeasuredText {...props} onLines={onTextLayout} /> : <Text {...props} />;
});

// A browser drops the blanks at the ends of a one-line text, which part many texts from their neighbours.
const keepsBlanks = { whiteSpace: 'pre' } as TextStyle;

const styles = StyleSheet.create({
  // Android would add room above and below the letters, by which they stand out of the middle of a button.
  bare: { color: color.white, fontSize: 14, includeFontPadding: false },
  standard: { color: color.white, fontSize: moderateScale(16) },
});
