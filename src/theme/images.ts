import type { ImageSourcePropType } from 'react-native';

// The files are drawn by scripts/draw-images.mjs.
const images = {
  // Backgrounds, logos and placeholders
  app_bg_image: () => require('../assets/images/app_bg_image.webp'),
  home_bg_splashScreen: () => require('../assets/images/home_bg_splashScreen.jpeg'),
  onboardTopBackgroundImage: () => require('../assets/images/onboardTopBackgroundImage.webp'),
  default_poster_image: () => require('../assets/images/default_poster_image.webp'),
  homeLogo: () => require('../assets/images/homeLogo.webp'),
  logo: () => require('../assets/images/logo.webp'),
  vazuri_box_Image: () => require('../assets/images/vazuri_box_Image.webp'), // a tub of popcorn
  reportaProblem: () => require('../assets/images/reportaProblem.webp'),
  watch: () => require('../assets/images/watch.webp'), // a person without a photo
  Line: () => require('../assets/images/Line.webp'), // a thin divider
  rectangleSplitter: () => require('../assets/images/rectangleSplitter.webp'),
  information: () => require('../assets/images/information.webp'),
  information_image: () => require('../assets/images/information_image.webp'),
  information_new: () => require('../assets/images/information_new.webp'),

  // Tab bar
  homeIcon: () => require('../assets/images/homeIcon.webp'),
  homeIconSelected: () => require('../assets/images/homeIconSelected.webp'),
  inactiveSearchTab: () => require('../assets/images/inactiveSearchTab.webp'),
  activeSearchTab: () => require('../assets/images/activeSearchTab.webp'),
  newForuLogo: () => require('../assets/images/newForuLogo.webp'),
  selectedForU: () => require('../assets/images/selectedForU.webp'),
  subscriptionBottonIcon: () => require('../assets/images/subscriptionBottonIcon.webp'),
  subscriptionBottonIconSelected: () => require('../assets/images/subscriptionBottonIconSelected.webp'),

  // Headers, arrows, close marks and common controls
  backward_arrow: () => require('../assets/images/backward_arrow.webp'),
  forwordArrowIcon: () => require('../assets/images/forwordArrowIcon.webp'),
  forwordArrowIconforSettings_active: () =>
    require('../assets/images/forwordArrowIconforSettings_active.webp'), // a green arrow up
  down_arrow_iconNew: () => require('../assets/images/down_arrow_iconNew.webp'),
  downArrowMark: () => require('../assets/images/downArrowMark.webp'),
  down_arrow_icon: () => require('../assets/images/down_arrow_icon.webp'),
  for: () => require('../assets/images/for.webp'), // a green arrow
  aroow: () => require('../assets/images/aroow.webp'), // a lilac arrow
  rightNewArrow: () => require('../assets/images/rightNewArrow.webp'),
  buttonArrow: () => require('../assets/images/buttonArrow.webp'),
  plansForward: () => require('../assets/images/plansForward.webp'),
  selectedProfile: () => require('../assets/images/selectedProfile.webp'),
  hamburger: () => require('../assets/images/hamburger.webp'), // a list with a play mark
  dots_icon: () => require('../assets/images/dots_icon.webp'),
  closeIcon: () => require('../assets/images/closeIcon.webp'),
  closeIcon_black: () => require('../assets/images/close_icon.webp'),
  close_white: () => require('../assets/images/close_white.webp'),
  whiteCloseIcon: () => require('../assets/images/whiteCloseIcon.webp'),
  cancelIconBanner: () => require('../assets/images/cancelIconBanner.webp'),
  close_small_icon: () => require('../assets/images/close_small_icon.webp'),
  tick_icon: () => require('../assets/images/tick_icon.webp'),
  activeSwitch: () => require('../assets/images/activeSwitch.webp'),
  defaultSwitch: () => require('../assets/images/defaultSwitch.webp'),
  switchOff: () => require('../assets/images/switchOff.webp'),
  sq_bg: () => require('../assets/images/sq_bg.webp'), // the ground of a chip
  sq_active_bg: () => require('../assets/images/sq_active_bg.webp'),
  enter_icon: () => require('../assets/images/enter_icon.webp'), // a paper plane

  // Title cards, the title page and reviews
  play_green: () => require('../assets/images/play_green.webp'),
  play_black_icon: () => require('../assets/images/play_black_icon.webp'),
  playIcon: () => require('../assets/images/playIcon.webp'),
  PlayIconw: () => require('../assets/images/PlayIconw.webp'),
  At75m9: () => require('../assets/images/At75m9.webp'), // an information mark
  blackPlay: () => require('../assets/images/blackPlay.webp'),
  playBlack: () => require('../assets/images/playBlack.webp'),
  circle_add_to_wl: () => require('../assets/images/circle_add_to_wl.webp'),
  addTowatchlist: () => require('../assets/images/addTowatchlist.webp'),
  actTi: () => require('../assets/images/actTi.webp'), // a white tick
  likeNewButton: () => require('../assets/images/likeNewButton.webp'),
  closeplus: () => require('../assets/images/closeplus.webp'), // a lilac thumb down
  Dislikedd: () => require('../assets/images/Dislikedd.webp'),
  hide_white_icon: () => require('../assets/images/hide_white_icon.webp'),
  share_icon: () => require('../assets/images/share_icon.webp'),
  similarTitle_icon: () => require('../assets/images/similarTitle_icon.webp'),
  shareIcon: () => require('../assets/images/shareIcon.webp'),
  addToWatchSpects_Image: () => require('../assets/images/addToWatchSpects_Image.webp'),
  addToWatchHandFire_Image: () => require('../assets/images/addToWatchHandFire_Image.webp'), // a flame
  rate_to_curate: () => require('../assets/images/rate_to_curate.webp'),
  check_in: () => require('../assets/images/check_in.webp'), // a calendar with a tick
  actor_bg: () => require('../assets/images/actor_bg.webp'),
  sort: () => require('../assets/images/sort.webp'),
  star_review: () => require('../assets/images/star_review.webp'),
  star_review_2x: () => require('../assets/images/star_review_2x.webp'),
  like_re: () => require('../assets/images/like_re.webp'),
  dis_like_re: () => require('../assets/images/dis_like_re.webp'),
  shar_review: () => require('../assets/images/shar_review.webp'), // an arrow back, for replies
  share_critic_review: () => require('../assets/images/share_critic_review.webp'),
  review_star_icon: () => require('../assets/images/review_star_icon.webp'),
  strimzayRating: () => require('../assets/images/strimzayRating.webp'),

  // Search and voice search
  search: () => require('../assets/images/search.webp'),
  search_clearIcon: () => require('../assets/images/search_clearIcon.webp'),
  micIconBig: () => require('../assets/images/micIconBig.webp'),
  clearIconPink: () => require('../assets/images/clearIconPink.webp'), // a dustbin
  filterIcon: () => require('../assets/images/filterIcon.webp'),
  onboard_closeIcon: () => require('../assets/images/onboard_closeIcon.webp'),
  NoSignal_Image: () => require('../assets/images/NoSignal_Image.webp'),
  caution_Image: () => require('../assets/images/caution_Image.webp'),
  mobilePopup_Image: () => require('../assets/images/mobilePopup_Image.webp'), // a phone under a magnifier

  // Refine and sort
  refine_icon: () => require('../assets/images/refine_icon.webp'),
  refine_close_icon: () => require('../assets/images/refine_close_icon.webp'),
  sort_active_icon: () => require('../assets/images/sort_active_icon.webp'),
  clearIcon: () => require('../assets/images/clearIcon.webp'), // a crossed-out filter
  clearIconGreen: () => require('../assets/images/clearIconGreen.webp'), // the same in green
  forwordArrowIconforSettings: () => require('../assets/images/forwordArrowIconforSettings.webp'),
  streamingSearvice: () => require('../assets/images/streamingSearvice.webp'),
  languages: () => require('../assets/images/languages.webp'),
  genres: () => require('../assets/images/genres.webp'),
  freepaid: () => require('../assets/images/freepaid.webp'),
  quality: () => require('../assets/images/quality.webp'),
  runtimeMinutes: () => require('../assets/images/runtimeMinutes.webp'),
  contentrating: () => require('../assets/images/contentrating.webp'),
  streamingSearvice_active: () => require('../assets/images/streamingSearvice_active.webp'),
  languages_active: () => require('../assets/images/languages_active.webp'),
  genres_active: () => require('../assets/images/genres_active.webp'),
  freepaid_active: () => require('../assets/images/freepaid_active.webp'),
  quality_active: () => require('../assets/images/quality_active.webp'),
  runtimeMinutes_active: () => require('../assets/images/runtimeMinutes_active.webp'),
  contentrating_active: () => require('../assets/images/contentrating_active.webp'),

  // Player and casting
  ic_play_video: () => require('../assets/images/ic_play_video.webp'),
  ic_pause_video: () => require('../assets/images/ic_pause_video.webp'),
  ic_collapse: () => require('../assets/images/ic_collapse.webp'),
  ic_next_episode: () => require('../assets/images/ic_next_episode.webp'),
  ic_chevron_left: () => require('../assets/images/ic_chevron_left.webp'),
  leftArrow: () => require('../assets/images/leftArrow.webp'), // a round arrow, back
  rightArrow: () => require('../assets/images/rightArrow.webp'), // a round arrow, on
  ic_replay_player: () => require('../assets/images/ic_replay_player.webp'),
  replay: () => require('../assets/images/replay.webp'), // two arrows in a loop
  chromeCast: () => require('../assets/images/chromeCast.webp'),
  activateTvCast: () => require('../assets/images/activateTvCast.webp'),
  volumeImage: () => require('../assets/images/volumeImage.webp'),
  warningStatus: () => require('../assets/images/warningStatus.webp'),
  tickIcon: () => require('../assets/images/tickIcon.webp'),
  tv: () => require('../assets/images/tv.webp'),

  // Onboarding, introduction and the swipe deck
  app_intro1: () => require('../assets/images/app_intro1.webp'),
  app_intro2: () => require('../assets/images/app_intro2.webp'),
  app_intro3: () => require('../assets/images/app_intro3.webp'),
  app_intro4: () => require('../assets/images/app_intro4.webp'),
  app_intro5: () => require('../assets/images/app_intro5.webp'),
  app_intro_backward_arrow: () => require('../assets/images/app_intro_backward_arrow.webp'), // an arrow to the right
  app_intro_line: () => require('../assets/images/app_intro_line.webp'),
  Ellipse148: () => require('../assets/images/Ellipse148.webp'), // a glow from below
  t572496: () => require('../assets/images/skip.webp'), // two green arrows
  skip: () => require('../assets/images/skip.webp'),
  swipeLeft: () => require('../assets/images/swipeLeft.webp'),
  swipeRight: () => require('../assets/images/swipeRight.webp'),
  swipeUp: () => require('../assets/images/swipeUp.webp'),
  emptyHeart: () => require('../assets/images/emptyHeart.webp'),
  filledHeartGreen: () => require('../assets/images/filledHeartGreen.webp'),
  likeIconFeather: () => require('../assets/images/likeIconFeather.webp'),
  dislikeIconFeather: () => require('../assets/images/dislikeIconFeather.webp'),
  card_shadow: () => require('../assets/images/card_shadow.webp'),
  loader_wheel: () => require('../assets/images/loader_wheel.webp'),
  filledGreenHeart: () => require('../assets/images/filledGreenHeart.webp'),
  cast_bg_top: () => require('../assets/images/cast_bg_top.webp'), // a shade, dark at the foot

  // Sign-in, account and TV activation
  gmail_icon: () => require('../assets/images/gmail_icon.webp'),
  facebook_icon: () => require('../assets/images/facebook_icon.webp'),
  apple_icon: () => require('../assets/images/apple_icon.webp'),
  like_icon: () => require('../assets/images/like_icon.webp'), // a thumb up
  show_password: () => require('../assets/images/show_password.webp'),
  hide_password: () => require('../assets/images/hide_password.webp'),
  input_clear_icon: () => require('../assets/images/input_clear_icon.webp'),
  active_tick: () => require('../assets/images/active_tick.webp'),
  inactive_tick: () => require('../assets/images/inactive_tick.webp'),
  tv_icon: () => require('../assets/images/tv_icon.webp'),
  tick_tv: () => require('../assets/images/tick_tv.webp'),
  whtsAppIm: () => require('../assets/images/whtsAppIm.webp'),
  offSwitch: () => require('../assets/images/offSwitch.webp'),
  onSwtich: () => require('../assets/images/onSwtich.webp'),
  whatsappImg: () => require('../assets/images/whatsappImg.webp'),
  Subtraction_successfull: () => require('../assets/images/Subtraction_successfull.webp'), // a seal with a tick

  // Plans, purchase and membership
  app_subs_premium_logo: () => require('../assets/images/app_subs_premium_logo.webp'),
  app_subs_tv_mobile: () => require('../assets/images/app_subs_tv_mobile.webp'),
  crown2: () => require('../assets/images/crown2.webp'),
  freeTrailImage: () => require('../assets/images/freeTrailImage.webp'), // the ground of "FREE TRIAL"
  group23076: () => require('../assets/images/group23076.webp'), // the ground of plan offers
  recCaps: () => require('../assets/images/recCaps.webp'), // the ground of "RECOMMENDED"
  upgradeBG: () => require('../assets/images/upgradeBG.webp'),
  couponImage: () => require('../assets/images/couponImage.webp'),
  codeApplied: () => require('../assets/images/codeApplied.webp'),
  daulSharing: () => require('../assets/images/daulSharing.webp'),
  multiScreen: () => require('../assets/images/multiScreen.webp'),
  moviesOrShows: () => require('../assets/images/moviesOrShows.webp'),
  hdIcon: () => require('../assets/images/hdIcon.webp'),
  bgmysubs2x: () => require('../assets/images/bgmysubs2x.webp'), // the ground of one's own plan
  mySubsPopcorn: () => require('../assets/images/mySubsPopcorn.webp'),
  create_account: () => require('../assets/images/create_account.webp'), // a tub of popcorn and a person
  congatsIcon: () => require('../assets/images/congatsIcon.webp'),
  congratsBg: () => require('../assets/images/congratsBg.webp'),
  plansPageBackground: () => require('../assets/images/plansPageBackground.webp'),
  plansPageCampaign: () => require('../assets/images/plansPageCampaign.webp'),
  subscriptionsShare: () => require('../assets/images/subscriptionsShare.png'),
  planArt1: () => require('../assets/images/planArt1.webp'),
  planArt2: () => require('../assets/images/planArt2.webp'),
  planArt3: () => require('../assets/images/planArt3.webp'),
  planArt4: () => require('../assets/images/planArt4.webp'),
  planArt5: () => require('../assets/images/planArt5.webp'),
  stickyBannerCampaign: () => require('../assets/images/stickyBannerCampaign.webp'),

  // Profile, settings and the "Me" menu
  shareFeedback: () => require('../assets/images/shareFeedback.webp'),
  languagesSettings: () => require('../assets/images/languagesSettings.webp'),
  privacryPolicy: () => require('../assets/images/privacryPolicy.webp'),
  signInIcon: () => require('../assets/images/signInIcon.webp'),
  AboutUsIcon: () => require('../assets/images/AboutUsIcon.webp'),
  faqIcon: () => require('../assets/images/faqIcon.webp'),
  provider: () => require('../assets/images/provider.webp'), // four tiles
  rateapp_icon: () => require('../assets/images/rateapp_icon.webp'),
  share_app_icon: () => require('../assets/images/share_app_icon.webp'),
  termsof_icon: () => require('../assets/images/termsof_icon.webp'),
  contact: () => require('../assets/images/contact.webp'),
  mygenres: () => require('../assets/images/mygenres.webp'),
  mycasts: () => require('../assets/images/mycasts.webp'),
  mycrews: () => require('../assets/images/mycrews.webp'),
  activate_tv: () => require('../assets/images/activate_tv.webp'),
  manageDevices: () => require('../assets/images/manageDevices.webp'),
  subscription: () => require('../assets/images/subscription.webp'),
  videoPlayback: () => require('../assets/images/videoPlayback.webp'),
  callender: () => require('../assets/images/callender.webp'),
  dimond: () => require('../assets/images/dimond.webp'),
  radio: () => require('../assets/images/radio.webp'), // a newspaper
  cam_icon: () => require('../assets/images/cam_icon.webp'),
  pencil_icon: () => require('../assets/images/pencil_icon.webp'),
  camera_icon: () => require('../assets/images/camera_icon.webp'),
  gallery_icon: () => require('../assets/images/gallery_icon.webp'),
  remove_icon: () => require('../assets/images/remove_icon.webp'),
  edit_icon: () => require('../assets/images/edit_icon.webp'),
  wl_icon: () => require('../assets/images/wl_icon.webp'),
  unhidden_icon: () => require('../assets/images/unhidden_icon.webp'),
  playbak: () => require('../assets/images/playbak.webp'), // a strip of film

  // Publishers
  KolvarExpressNew: () => require('../assets/images/KolvarExpressNew.webp'),
  Masalareel: () => require('../assets/images/Masalareel.webp'),
  Dailyquill: () => require('../assets/images/Dailyquill.webp'),
  ScreenAlmanac: () => require('../assets/images/ScreenAlmanac.webp'),

  // Recommendation settings
  moviesIcon: () => require('../assets/images/moviesIcon.webp'),
  showsIcon: () => require('../assets/images/showsIcon.webp'),

  // Moods, and the time that somebody has to spare
  minutes_15: () => require('../assets/images/minutes_15.webp'),
  minutes_30: () => require('../assets/images/minutes_30.webp'),
  minutes_45: () => require('../assets/images/minutes_45.webp'),
  minutes_60: () => require('../assets/images/minutes_60.webp'),
  minutes_75: () => require('../assets/images/minutes_75.webp'),
  minutes_90: () => require('../assets/images/minutes_90.webp'),
  minutes_105: () => require('../assets/images/minutes_105.webp'),
  minutes_120: () => require('../assets/images/minutes_120.webp'),
  mood_roadTrips: () => require('../assets/images/mood_roadTrips.webp'),
  mood_zombies: () => require('../assets/images/mood_zombies.webp'),
  mood_space: () => require('../assets/images/mood_space.webp'),
  mood_laugh: () => require('../assets/images/mood_laugh.webp'),
  mood_motivation: () => require('../assets/images/mood_motivation.webp'),
  mood_learn: () => require('../assets/images/mood_learn.webp'),
  mood_eighties: () => require('../assets/images/mood_eighties.webp'),
  mood_nineties: () => require('../assets/images/mood_nineties.webp'),
  mood_fun: () => require('../assets/images/mood_fun.webp'),
};

export type ImageName = keyof typeof images;

/** Every picture that ships with the app. Screens ask for a name and never for a file. */
export const IMAGES = {} as Readonly<Record<ImageName, ImageSourcePropType>>;
// Each loads when a screen first asks for it: the start needs ten of them.
for (const [name, get] of Object.entries(images))
  Object.defineProperty(IMAGES, name, { get, enumerable: true });
