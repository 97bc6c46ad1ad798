/** Colours by what they are for. Eight-digit ones carry their opacity in the last two digits. */
export const color = {
  background: '#100721',
  white: '#FFFFFF',

  // Texts and icons, from the one that is read first to the one that stands back most.
  /** What is chosen, and links. */
  activeText: '#03F87E',
  softText: '#D6C6F4',
  captionText: '#A89ABF',
  mutedText: '#9A8DB4',
  kindText: '#BEB4D6CC',

  /** What is on: a liked heart, a title of the watchlist, the frame of a chosen thing. */
  accent: '#29F87E',
  disliked: '#FF0000',
  /** Texts and icons on green and white, and the ground behind a pop-up. */
  ink: '#000000',

  /** The next step, and how far something has come. */
  pink: '#FF4376',
  /** The same in the player. */
  played: '#FC4678',
  /** Small marks: counts, dots. */
  badge: '#E62E60',
  loader: '#FD4376',

  // The dots below a carousel.
  activeDot: '#EC3E6D',
  restingDot: '#8D7CAA',

  // Grounds.
  popup: '#1E0B40',
  card: '#1B0D34',
  field: '#0A0417',
  quietGround: '#2D1B4B',
  raisedButton: '#2E1E65',
  /** Behind a picture that is still to come. */
  pictureGround: '#1B0541',
  skeleton: '#24173E',

  // Lines.
  line: '#331D5C',
  /** Between the rows of a dark sheet. */
  sheetLine: '#1C1839',
  faintBorder: '#D6C6F433',
  fieldBorder: '#523576',
  /** Around menus and small pictures. */
  frame: '#41325C',
  /** The small dots between facts. */
  separator: '#524271',

  // White pages.
  headingOnWhite: '#1B0D34',
  /** Texts that stand back. */
  mutedInk: '#5F5378',
  lineOnWhite: '#E4DDF0',
  accentOnWhite: '#08824A',
  /** What is chosen, and buttons. */
  violetOnWhite: '#6819BF',
  /** What was refused, and what cannot be taken back. */
  alarmOnWhite: '#C6204E',
} as const;
