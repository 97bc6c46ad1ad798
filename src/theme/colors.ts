/** Eight-digit colours carry their opacity in the last two digits. */
export const color = {
  background: '#100721',
  error: '#cd040b',
  black: '#010203',
  white: '#FFFFFF',
  ellipsisBgColor: '#1E0B40',
  primaryText: '#010203',
  activeText: '#03F87E',
  moviefontText: '#BEB4D699',
  onTertiaryColor: '#fff',
  secondaryColor: '#100721',
  secondaryColorLight: '#03F87E',
  primaryColor: '#190e34',
  primaryColorDark: '#100721',
  primaryColorLight: '#2e1e65',
  innerColor: '#fc4678',
  lightPurpleColor2: '#331d5c',
  lightPurpleTextColor: '#D6C6F4',
  lightPurpleTextColor2: '#A89ABF',
  mediumDarkPurple: '#2D1B4B',
  SearchFilterSelectedBg: '#29F87E',
  SearchFilterInActivedBg: '#12043606',

  /** What is on: a liked heart, a title of the watchlist, the frame of a chosen thing. */
  accent: '#29F87E',
  disliked: '#FF0000',
  /** Texts and icons that stand back. */
  mutedText: '#9A8DB4',
  /** Texts and icons on green and white, and the ground behind a pop-up. */
  ink: '#000000',
  /** Small pink marks: counts, dots. */
  badge: '#E62E60',
  faintBorder: '#D6C6F433',
  /** The small dots between facts. */
  separator: '#524271',
  skeleton: '#24173E',

  // White pages.
  /** Texts that stand back. */
  mutedInk: '#5F5378',
  lineOnWhite: '#E4DDF0',
  accentOnWhite: '#0A8A4A',
  /** What was refused, and what cannot be taken back. */
  alarmOnWhite: '#C6204E',
} as const;
