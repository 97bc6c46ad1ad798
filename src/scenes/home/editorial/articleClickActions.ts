import type { RouteName } from '@/constants/routeNames';

type ArticleClickAction = {
  route: RouteName;
  appsFlyerEvent: string;
  /** The event for the recommendation engine. For news, the article page reports it instead. */
  recommenderEvent?: string;
};

const ARTICLE_CLICK_ACTIONS: Record<string, ArticleClickAction> = {
  news: { route: 'NewsDetails', appsFlyerEvent: 'news_clicked' },
  interviews: {
    route: 'InterviewDetails',
    appsFlyerEvent: 'interview_clicked',
    recommenderEvent: 'interview_click',
  },
  // Unlike "interviews", this kind is reported to the recommendation engine as a listicle.
  interview: {
    route: 'InterviewDetails',
    appsFlyerEvent: 'interview_clicked',
    recommenderEvent: 'listicle_click',
  },
  listicles: {
    route: 'ListicleDetails',
    appsFlyerEvent: 'listicle_clicked',
    recommenderEvent: 'listicle_click',
  },
  review: { route: 'NewsDetails', appsFlyerEvent: 'news_clicked', recommenderEvent: 'review_click' },
};
const DEFAULT_CLICK_ACTION: ArticleClickAction = {
  route: 'NewsDetails',
  appsFlyerEvent: 'news_clicked',
  recommenderEvent: 'listicle_click',
};

/** Returns the page that a tap on an article on Home opens, and the events that it reports. */
export const getHomeArticleClickAction = (kind = ''): ArticleClickAction =>
  Object.hasOwn(ARTICLE_CLICK_ACTIONS, kind) ? ARTICLE_CLICK_ACTIONS[kind] : DEFAULT_CLICK_ACTION;
