import type { RouteName } from '@/constants/routeNames';

type ListClickAction = {
  route: RouteName;
  /** Undefined for news, whose page reports the tap itself. */
  event?: string;
  /** The list's name in events. */
  pageName: string;
};

const CLICK_ACTIONS: Record<string, ListClickAction> = {
  news: { route: 'NewsDetails', pageName: 'NewsRoom' },
  reviews: { route: 'NewsDetails', event: 'review_click', pageName: 'Reviews' },
  interviews: { route: 'InterviewDetails', event: 'interview_click', pageName: 'interviews' },
  interview: { route: 'InterviewDetails', event: 'listicle_click', pageName: 'Strimzo Lists' },
  listicles: { route: 'ListicleDetails', event: 'listicle_click', pageName: 'Strimzo Lists' },
};
const DEFAULT_CLICK_ACTION: ListClickAction = {
  route: 'NewsDetails',
  event: 'listicle_click',
  pageName: 'Strimzo Lists',
};

/** Returns what a tap on an article of this kind opens and reports. */
export const getArticleClickAction = (kind = ''): ListClickAction =>
  Object.hasOwn(CLICK_ACTIONS, kind) ? CLICK_ACTIONS[kind] : DEFAULT_CLICK_ACTION;

/** The location of a tap in events: the Home widget that led to the list, or else the list itself. */
export const getArticleClickLocation = (pageName: string, titleOfWidget?: string): string =>
  `homeScreen_seeall_${(titleOfWidget ? titleOfWidget.replaceAll(' ', '_') : pageName).toLowerCase()}`;
