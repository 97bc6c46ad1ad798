import type { RouteName } from '@/constants/routeNames';

type ArticleClickAction = {
  route: RouteName;
  /** The event for the recommendation engine. Undefined for news, because the news page reports the tap itself. */
  event?: string;
  /** The list's name in analytics events. */
  listName: string;
};

const CLICK_ACTIONS: Record<string, ArticleClickAction> = {
  news: { route: 'NewsDetails', listName: 'NewsRoom' },
  reviews: { route: 'NewsDetails', event: 'review_click', listName: 'Reviews' },
  interviews: { route: 'InterviewDetails', event: 'interview_click', listName: 'interviews' },
  // Analytics events count this kind as a listicle, unlike "interviews".
  interview: { route: 'InterviewDetails', event: 'listicle_click', listName: 'Strimzo Lists' },
  listicles: { route: 'ListicleDetails', event: 'listicle_click', listName: 'Strimzo Lists' },
};
const DEFAULT_CLICK_ACTION: ArticleClickAction = {
  route: 'NewsDetails',
  event: 'listicle_click',
  listName: 'Strimzo Lists',
};

/** Returns what a tap on an article of this kind opens and reports. Home has its own rules. */
export const getArticleClickAction = (kind = ''): ArticleClickAction =>
  Object.hasOwn(CLICK_ACTIONS, kind) ? CLICK_ACTIONS[kind] : DEFAULT_CLICK_ACTION;

/** Returns the location of a tap for analytics: the Home widget that led to the list, or else the list itself. */
export const getArticleClickLocation = (listName: string, titleOfWidget?: string): string =>
  `homeScreen_seeall_${(titleOfWidget ? titleOfWidget.replaceAll(' ', '_') : listName).toLowerCase()}`;
