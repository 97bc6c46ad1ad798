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
  /** What an empty field asks for. */
  placeholderText: '#8577A0',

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
  /** Behind small white texts, which are hard to read on the two above. */
  tag: '#E42156',
  /** Behind our own rating. */
  rating: '#4B14A7',
  loader: '#FD4376',

  /** What was refused or has gone wrong. */
  alarm: '#F51818',
  /** What ends soon. */
  caution: '#FFC85C',

  /** The present dot below a carousel, and the ring that runs until the next trailer. */
  mark: '#EC3E6D',
  restingDot: '#8D7CAA',

  // Grounds.
  /** Behind a header, and behind the filters. */
  header: '#1E1448',
  popup: '#1E0B40',
  card: '#1B0D34',
  field: '#0A0417',
  /** Blocks that stand out from the page a little. */
  block: '#21163A',
  quietGround: '#2D1B4B',
  /** What speaks to the person, and what is chosen. */
  bubble: '#3D2A63',
  button: '#120436',
  raisedButton: '#2E1E65',
  /** Round buttons that lie on pictures or headers. */
  roundButton: '#37147B',
  /** Banners that offer a plan. */
  offer: '#3F266C',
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
  /** Around buttons that are not filled. */
  buttonOutline: '#B09DD3',
  /** The small dots between facts. */
  separator: '#524271',

  // White pages.
  headingOnWhite: '#1B0D34',
  /** Texts that stand back. */
  mutedInk: '#5F5378',
  lineOnWhite: '#E4DDF0',
  /** Blocks that stand out from the page. */
  blockOnWhite: '#EAE9F8',
  accentOnWhite: '#08824A',
  /** What is chosen, and buttons. */
  violetOnWhite: '#6819BF',
  /** What was refused, and what cannot be taken back. */
  alarmOnWhite: '#C6204E',
} as const;

/** A colour of the table that lets through what lies below it, from 0 (unseen) to 1. */
export const faded = (tone: string, opacity: number) =>
  tone.slice(0, 7) +
  Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0');
