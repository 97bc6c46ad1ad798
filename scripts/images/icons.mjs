// Most icons come from Lucide (ISC license, see node_modules/lucide-static/LICENSE), in our own colours and weights.
import { readFileSync } from 'node:fs';
import { box, circle, image, palette, linear, mask, path, place, stroke } from './brush.mjs';

const readShapes = (name, library = 'lucide-static') =>
  readFileSync(new URL(`../../node_modules/${library}/icons/${name}.svg`, import.meta.url), 'utf8')
    .replace(/^[\s\S]*?<svg[^>]*>/, '')
    .replace('</svg>', '')
    .trim();

/** The markup of a 24 × 24 icon, for use in an image. `fill` is the opacity of its interior. */
export const glyph = (name, color, { weight = 2, fill = 0 } = {}) =>
  `<g fill="${fill ? color : 'none'}" fill-opacity="${fill}" ${stroke(color, weight)}>${readShapes(name)}</g>`;

/** Black icons are for our green buttons, so the contact sheet shows them on green. */
const getPreviewBackground = (color) => (color === palette.black ? palette.green : undefined);

/** `zoom` enlarges the icon by cropping its empty margin. */
function icon(name, color, { size = 24, zoom = 1.09, ...options } = {}) {
  const visibleSize = 24 / zoom;
  const start = 12 - visibleSize / 2;
  return image(size, size, glyph(name, color, options), {
    viewBox: [start, start, visibleSize, visibleSize],
    previewBackground: getPreviewBackground(color),
  });
}

const { white, muted, lilac, green, pink, black, butter, red } = palette;
const ARROW = { zoom: 1.35, weight: 2.4 };
const CHEVRON = { zoom: 1.65, weight: 2.2 };
const CROSS = { zoom: 1.5, weight: 2 };
const TINTED = { fill: 0.24 };
const SOLID = { fill: 1 };

const playTriangle = (color, size = 24) =>
  image(size, size, path('M8 5.2L18.8 12L8 18.8Z', color, stroke(color, 3.4)), {
    viewBox: [1.5, 1.5, 21, 21],
    previewBackground: getPreviewBackground(color),
  });

const iconInCircle = (name, color, { background, size, scale }) =>
  image(
    size,
    size,
    circle(12, 12, 12, background) +
      place(12 * (1 - scale), 12 * (1 - scale), glyph(name, color, { weight: 2.6 }), { scale }),
    { viewBox: [0, 0, 24, 24] },
  );

/** An icon for a menu row, and its variant for the selected row. */
const createIconPair = (defaultName, selectedName, iconName) => ({
  [defaultName]: icon(iconName, muted),
  [selectedName]: icon(iconName, green, TINTED),
});

const seekIcon = (name) => image(45, 45, glyph(name, white, { weight: 1.5 }), { viewBox: [1, 1, 22, 22] });

/**
 * A 34 × 34 image with the logo of a sign-in service in the middle. The services don't allow other shapes or colours.
 * Logos with a single colour come from Simple Icons.
 */
const signInLogo = (size, shape) =>
  image(34, 34, place((34 - size) / 2, (34 - size) / 2, shape, { scale: size / 24 }));

// Google doesn't accept its older "G" with four plain colours.
const GOOGLE_G =
  'M12 9.8H23.3C24 14 22.5 18.7 19.9 21.1C18 22.9 15.2 24 12 24A12 12 0 0 1 12 0A12 12 0 0 1 20 3.1L16.6 6.6' +
  'A7.1 7.2 0 0 0 12 4.8A7.1 7.2 0 0 0 12 19.2C13.6 19.2 15 18.8 16.1 18.1C17.3 17.2 18.1 16 18.4 14.4H12Z';
/** The colours of the letter, clockwise from its upper end. CSS draws them, because SVG has no conic gradients. */
const GOOGLE_COLORS = [
  '#FF4641',
  '#3186FF 39deg 72deg',
  '#00A5B7 97deg',
  '#0EBC5F 121deg 155deg',
  '#6CC400 179deg',
  '#FFCC00 204deg 252deg',
  '#FF6A2B 273deg',
  '#FF4641 289deg',
];
const googleLogo =
  `<g mask="${mask(path(GOOGLE_G, '#fff'))}"><foreignObject width="24" height="24"><div xmlns="http://www.w3.org/1999/xhtml" ` +
  `style="height:24px;background:conic-gradient(from 45deg,${GOOGLE_COLORS})"/></foreignObject>` +
  `${box(12, 9.8, 12, 4.6, 0, '#3186FF')}</g>`;

export const iconImages = {
  reportaProblem: icon('triangle-alert', white),
  information: icon('info', white),
  information_image: icon('info', green, { weight: 2.2 }),
  information_new: icon('badge-info', lilac),

  // Tab bar
  homeIcon: icon('house', muted),
  homeIconSelected: icon('house', green, TINTED),
  inactiveSearchTab: icon('search', muted),
  activeSearchTab: icon('search', green, { ...TINTED, weight: 2.4 }),
  newForuLogo: icon('sparkles', muted),
  selectedForU: icon('sparkles', green, TINTED),
  subscriptionBottonIcon: icon('crown', muted),
  subscriptionBottonIconSelected: icon('crown', green, TINTED),

  // Arrows
  backward_arrow: icon('arrow-left', white, ARROW),
  forwordArrowIcon: icon('arrow-right', white, { ...ARROW, size: 16 }),
  app_intro_backward_arrow: icon('move-right', white, { size: 18, zoom: 1.15 }),
  buttonArrow: icon('arrow-right', black, { ...ARROW, size: 18 }),
  plansForward: icon('chevron-right', black, { ...CHEVRON, size: 16 }),
  forwordArrowIconforSettings_active: icon('chevron-up', green, { ...CHEVRON, size: 15 }),
  forwordArrowIconforSettings: icon('chevron-right', muted, { ...CHEVRON, size: 15 }),
  down_arrow_iconNew: icon('chevron-down', white, { ...CHEVRON, size: 15 }),
  downArrowMark: icon('chevron-down', green, { ...CHEVRON, size: 14 }),
  down_arrow_icon: icon('chevron-down', muted, { ...CHEVRON, size: 14 }),
  aroow: icon('chevron-right', lilac, { ...CHEVRON, size: 12 }),
  for: icon('chevron-right', green, { ...CHEVRON, size: 12 }),
  skip: icon('chevrons-right', green, { zoom: 1.45, weight: 2.4 }),
  rightNewArrow: image(7, 13, path('M1.2 1.2L5.8 6.5L1.2 11.8', 'none', stroke(white, 1.7))),
  ic_chevron_left: icon('chevron-left', white, { zoom: 1.5 }),

  // Header controls
  selectedProfile: icon('user-round', white, { fill: 0.3 }),
  hamburger: icon('list-video', black),
  dots_icon: image(16, 4, [2, 8, 14].map((x) => circle(x, 2, 1.8, white)).join('')),
  enter_icon: icon('send-horizontal', green, TINTED),

  // Close and clear buttons
  closeIcon: iconInCircle('x', white, { background: palette.plum, size: 36, scale: 0.58 }),
  cancelIconBanner: iconInCircle('x', lilac, { background: '#3B2478', size: 34, scale: 0.58 }),
  close_icon: icon('x', black, CROSS),
  close_white: icon('x', white, { ...CROSS, size: 18 }),
  whiteCloseIcon: icon('x', white, { zoom: 1.62, weight: 2.4, size: 12 }),
  close_small_icon: icon('x', muted, { ...CROSS, size: 12 }),
  onboard_closeIcon: icon('x', lilac, { zoom: 1.4, size: 20 }),
  search_clearIcon: icon('circle-x', muted, TINTED),
  input_clear_icon: iconInCircle('x', palette.night, { background: muted, size: 18, scale: 0.66 }),

  // Ticks
  tick_icon: icon('check', black, { zoom: 1.3, weight: 2.6 }),
  tickIcon: icon('check', green, { zoom: 1.3, weight: 2.6 }),
  actTi: icon('check', white, { zoom: 1.3, weight: 2.4 }),
  check_in: icon('calendar-check', green),
  active_tick: iconInCircle('check', palette.night, { background: green, size: 16, scale: 0.66 }),
  inactive_tick: image(
    16,
    16,
    circle(12, 12, 11, 'none', stroke('#6A5E81', 2)) +
      place(4.4, 4.4, glyph('check', '#6A5E81', { weight: 2.8 }), { scale: 0.63 }),
    {
      viewBox: [0, 0, 24, 24],
    },
  ),

  // Playing
  play_green: playTriangle(green),
  playIcon: playTriangle(white),
  play_black_icon: playTriangle(black),
  PlayIconw: icon('circle-play', white, { fill: 0.2 }),
  playBlack: icon('circle-play', black, { weight: 2.2 }),
  blackPlay: playTriangle(black, 12),
  ic_play_video: playTriangle(white, 30),
  ic_pause_video: image(30, 30, box(6, 4, 4.4, 16, 1.8, white) + box(13.6, 4, 4.4, 16, 1.8, white), {
    viewBox: [1.5, 1.5, 21, 21],
  }),
  ic_collapse: icon('minimize', white),
  ic_next_episode: icon('skip-forward', white, SOLID),
  leftArrow: seekIcon('rotate-ccw'),
  rightArrow: seekIcon('rotate-cw'),
  ic_replay_player: icon('rotate-ccw', white, { size: 30, weight: 2.2 }),
  replay: icon('repeat', white),
  chromeCast: icon('cast', white),
  activateTvCast: icon('tv-minimal-play', white),
  volumeImage: icon('volume-2', white),
  warningStatus: icon('triangle-alert', butter, TINTED),
  tv: icon('tv-minimal', white),

  // Actions for titles
  addTowatchlist: icon('plus', white, { zoom: 1.3, weight: 2.2 }),
  likeNewButton: icon('heart', lilac, { fill: 0.12 }),
  closeplus: icon('thumbs-down', lilac),
  Dislikedd: icon('thumbs-down', red, SOLID),
  hide_white_icon: icon('eye-off', white),
  unhidden_icon: icon('eye', green),
  share_icon: icon('share-2', white),
  shareIcon: icon('share', white),
  share_critic_review: icon('share', lilac),
  similarTitle_icon: icon('gallery-horizontal-end', white),
  At75m9: icon('badge-info', '#B09DD3'),
  sort: icon('arrow-down-up', lilac),

  // Reviews
  star_review: icon('star', butter, SOLID),
  star_review_2x: icon('star', butter, { ...SOLID, weight: 1, zoom: 1.14 }),
  review_star_icon: icon('star', green, SOLID),
  like_re: icon('thumbs-up', muted),
  dis_like_re: icon('thumbs-down', muted),
  shar_review: icon('reply', muted),

  // Search
  search: icon('search', muted, { weight: 2.4 }),
  micIconBig: icon('mic', black, { weight: 2.1 }),
  clearIconPink: icon('trash-2', pink),
  filterIcon: icon('list-filter', black, { weight: 2.4 }),
  caution_Image: image(26, 23, glyph('triangle-alert', butter, TINTED), {
    viewBox: [0.7, 1.8, 22.6, 20],
  }),

  // Refine and sort
  refine_icon: icon('sliders-horizontal', green),
  refine_close_icon: icon('x', green, CROSS),
  sort_active_icon: icon('arrow-up-down', green, { size: 14 }),
  clearIcon: icon('funnel-x', white, { size: 16 }),
  clearIconGreen: icon('funnel-x', green, { size: 16 }),
  ...createIconPair('streamingSearvice', 'streamingSearvice_active', 'tv-minimal-play'),
  ...createIconPair('languages', 'languages_active', 'languages'),
  ...createIconPair('genres', 'genres_active', 'drama'),
  ...createIconPair('freepaid', 'freepaid_active', 'badge-indian-rupee'),
  ...createIconPair('quality', 'quality_active', 'monitor-check'),
  ...createIconPair('runtimeMinutes', 'runtimeMinutes_active', 'clock'),
  ...createIconPair('contentrating', 'contentrating_active', 'shield-check'),

  // Onboarding and the swipe deck
  swipeLeft: icon('move-left', lilac, { size: 36, weight: 1.6 }),
  swipeRight: icon('move-right', lilac, { size: 36, weight: 1.6 }),
  swipeUp: icon('move-up', lilac, { size: 36, weight: 1.6 }),
  emptyHeart: icon('heart', muted),
  filledHeartGreen: icon('heart', green, SOLID),
  filledGreenHeart: image(23, 20, glyph('heart', linear([green, '#00C98A']), SOLID), {
    viewBox: [0.8, 2, 22.4, 20],
  }),
  likeIconFeather: icon('heart', green, TINTED),
  dislikeIconFeather: icon('thumbs-down', pink, TINTED),

  // Sign-in and account
  gmail_icon: signInLogo(23, googleLogo),
  facebook_icon: signInLogo(28, `<g fill="${white}">${readShapes('facebook', 'simple-icons')}</g>`),
  apple_icon: signInLogo(20, readShapes('apple', 'simple-icons')),
  show_password: icon('eye', lilac),
  hide_password: icon('eye-off', muted),
  whatsappImg: icon('message-circle-more', green),

  // Plans
  crown2: icon('crown', butter, SOLID),
  codeApplied: icon('badge-check', green, TINTED),
  daulSharing: icon('users-round', lilac),
  multiScreen: icon('monitor-smartphone', lilac),
  moviesOrShows: icon('clapperboard', lilac),
  hdIcon: image(
    24,
    24,
    glyph('rectangle-horizontal', lilac) +
      path(
        'M7 9.6V14.4 M7 12H10.2 M10.2 9.6V14.4 M13.4 9.6V14.4H14.6A2.4 2.4 0 0 0 14.6 9.6Z',
        'none',
        stroke(lilac, 1.5),
      ),
    {
      viewBox: [1, 1, 22, 22],
    },
  ),

  // Profile, settings and the "Me" menu
  shareFeedback: icon('message-square-heart', muted),
  languagesSettings: icon('globe', muted),
  privacryPolicy: icon('lock-keyhole', muted),
  signInIcon: icon('log-in', muted),
  AboutUsIcon: icon('building-2', muted),
  faqIcon: icon('circle-question-mark', muted),
  provider: icon('layout-grid', muted),
  rateapp_icon: icon('star', muted),
  share_app_icon: icon('share-2', muted),
  termsof_icon: icon('scroll-text', muted),
  contact: icon('headset', muted),
  mygenres: icon('drama', lilac),
  mycasts: icon('user-star', muted),
  mycrews: icon('clapperboard', muted),
  activate_tv: icon('tv-minimal', muted),
  manageDevices: icon('monitor-smartphone', muted),
  subscription: icon('ticket', muted),
  videoPlayback: icon('circle-play', muted),
  playbak: icon('film', lilac),
  callender: icon('calendar-days', lilac, { fill: 0.12 }),
  dimond: icon('gem', lilac, { fill: 0.12 }),
  radio: icon('newspaper', lilac, { fill: 0.12 }),
  cam_icon: iconInCircle('camera', palette.night, { background: green, size: 30, scale: 0.56 }),
  pencil_icon: icon('pencil', green),
  edit_icon: icon('square-pen', green),
  camera_icon: icon('camera', lilac),
  gallery_icon: icon('image', lilac),
  remove_icon: icon('trash-2', lilac),

  moviesIcon: icon('film', green, TINTED),
  showsIcon: icon('tv-minimal', green, TINTED),
};
