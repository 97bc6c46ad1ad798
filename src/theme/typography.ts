const regular = 'IBMPlexSans-Regular';
const medium = 'IBMPlexSans-Medium';
const semiBold = 'IBMPlexSans-SemiBold';

/** Two names don't match their font: "BOLD" is SemiBold, and "SEMIBOLD" is Medium. */
export const Typography = {
  FONT_FAMILY_REGULAR: regular,
  FONT_FAMILY_BOLD: semiBold,
  FONT_FAMILY_MEDIUM: medium,
  FONT_FAMILY_SEMIBOLD: medium,

  FONT_REGULAR: { fontFamily: regular },
  FONT_BOLD: { fontFamily: semiBold },
  FONT_MEDIUM: { fontFamily: medium },
  FONT_SEMI_BOLD: { fontFamily: medium },
  FONT_LIGHT: { fontFamily: 'Montserrat-Light' },
  FONT_EXTRA_BOLD: { fontFamily: 'Montserrat-ExtraBold' },
} as const;
