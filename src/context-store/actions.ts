import { AGREED_CONTEXT_NAMES } from '@/store/agreedActionNames';
import { SHARED_ACTION_NAMES, actionTable } from '@/store/sharedActionNames';

const CONTEXT_ONLY = [
  'NOTE_CHOICES',
  ...AGREED_CONTEXT_NAMES,
  'INITIATE_SSO_SIGNIN',
  'FETCH_QUIZ_FOR_HOME_SUCCESS',
  'FETCH_PODCAST_FOR_HOME_SUCCESS',
  'SHOWHIDE_HOMESCREEN_BANNER',
  'FETCH_CHANNELS_SECTIONS_SUCCESS',
  'FETCH_CHANNELS_SECTIONS_FAILURE',
  'LOWEST_PRICE_TO_DISPLAY',
  'SHOWHIDEHOMESCREENCTA',
  'SET_PLAN_CANCEL_SUCCESS_BANNER',
  'UPDATE_IS_USER_SUBSCRIBED',
  'SHOW_UPGRADE_AD',
  'INITIAL_CHANNELS_SECTIONS',
  'STORE_USER_INFORMATION',
  'STORE_PROVIDER_ID',
  'SIMILAR_TITLE_DATA',
  'MARK_TITLES',
  'TELL_OF_FIRST_PAGE',
  'HOLD_PAGE_TITLES',
  'DROP_PAGE_TITLES',
  'RETRIEVE_HOME',
  'GET_APPLIED_COUPON_DETAILS',
] as const;

/** The events of the context store. */
export const actions = actionTable<(typeof SHARED_ACTION_NAMES)[number] | (typeof CONTEXT_ONLY)[number]>(
  SHARED_ACTION_NAMES,
  CONTEXT_ONLY,
);

/** The type texts of all events that reach the context store. */
export type ContextText = (typeof actions)[keyof typeof actions];
