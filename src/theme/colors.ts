/** Colours, mostly named after their purpose. In values with eight digits, the last two are the opacity. */
export const color = {
  /** The background of pages, and dark text on light surfaces. */
  background: '#100721',
  white: '#FFFFFF',

  // Text, icons and thin lines, from the most prominent to the least.
  /** Links, selected items and small buttons. */
  activeText: '#03F87E',
  softText: '#D6C6F4',
  captionText: '#A89ABF',
  mutedText: '#9A8DB4',
  /** The type and genres of a title, such as "Movie • Drama". */
  kindText: '#BEB4D6CC',
  placeholderText: '#8577A0',

  /** Main buttons, and buttons that are switched on, such as the like button. */
  accent: '#29F87E',
  disliked: '#FF0000',
  /** Text and icons on green or white, the background of videos, and the layer that dims the page behind a pop-up. */
  black: '#000000',

  /** Highlights and progress bars. */
  highlight: '#FF4376',
  /** Highlights and progress bars in the player. */
  played: '#FC4678',
  /** Counters, dots and the "Update" button. */
  badge: '#E62E60',
  /** The background of small white text, which would be hard to read on the colours above. */
  tag: '#E42156',
  /** The background of the Strimzo rating. */
  rating: '#4B14A7',
  loader: '#FD4376',

  error: '#F51818',
  /** Warnings, such as "Not renewing". */
  warning: '#FFC85C',

  /** The current dot below a carousel, and the countdown ring before the next trailer. */
  activeDot: '#EC3E6D',
  inactiveDot: '#8D7CAA',

  // Backgrounds.
  /** Behind headers and filters. */
  header: '#1E1448',
  /** Pop-ups and tiles. */
  popup: '#1E0B40',
  card: '#1B0D34',
  field: '#0A0417',
  /** Blocks that stand out slightly from the page. */
  block: '#21163A',
  subtleBackground: '#2D1B4B',
  /** Speech bubbles and selected items. */
  bubble: '#3D2A63',
  button: '#120436',
  raisedButton: '#2E1E65',
  /** Round buttons on images or headers. */
  roundButton: '#37147B',
  /** Banners that offer a plan or a streaming service's app. */
  offer: '#3F266C',
  /** Behind an image that is still loading, or missing. */
  imageBackground: '#1B0541',
  skeleton: '#24173E',

  // Lines.
  line: '#331D5C',
  /** Between the rows of a dark sheet. */
  sheetLine: '#1C1839',
  faintBorder: '#D6C6F433',
  fieldBorder: '#523576',
  /** Around menus and small images. */
  frame: '#41325C',
  /** Around buttons that are not filled. */
  buttonOutline: '#B09DD3',
  /** The small dots between facts. */
  separator: '#524271',

  // White pages.
  headingOnWhite: '#1B0D34',
  mutedTextOnWhite: '#5F5378',
  lineOnWhite: '#E4DDF0',
  /** The handle of a white sheet, and the lines between its rows. */
  sheetLineOnWhite: '#BEB4D6CC',
  /** Blocks that stand out from the page. */
  blockOnWhite: '#EAE9F8',
  accentOnWhite: '#08824A',
  /** Selected items and buttons. */
  activeOnWhite: '#6819BF',
  /** Errors, warnings and destructive buttons. */
  errorOnWhite: '#C6204E',
} as const;

/** Returns one of these colours with an opacity from 0 (invisible) to 1. */
export const withOpacity = (hexColor: string, opacity: number) =>
  hexColor.slice(0, 7) +
  Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0');
