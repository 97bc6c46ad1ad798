import type { RouteName } from '@/constants/routeNames';

type ArticleClickAction = {
  route: RouteName;
  appsFlyerEvent: string;
  /** The event for the recommendation engine. For news, the article page reports it instead. */
  engineEvent?: string;
};

const CLICK_ACTIONS: Record<string, ArticleClickAction> = {
  news: { route: 'NewsDetails', appsFlyerEvent: 'news_clicked' },
  interviews: {
    route: 'InterviewDetails',
    appsFlyerEvent: 'interview_clicked',
    engineEvent: 'interview_click',
  },
  interview: {
    route: 'InterviewDetails',
    appsFlyerEvent: 'interview_clicked',
    engineEvent: 'listicle_click',
  },
  listicles: { route: 'ListicleDetails', appsFlyerEvent: 'listicle_clicked', engineEvent: 'listicle_click' },
  review: { route: 'NewsDetails', appsFlyerEvent: 'news_clicked', engineEvent: 'review_click' },
};
const DEFAULT_CLICK_ACTION: ArticleClickAction = {
  route: 'NewsDetails',
  appsFlyerEvent: 'news_clicked',
  engineEvent: 'listicle_click',
};

/** Returns what a tap on an article of this kind opens and reports on Home. */
export const getHomeClickAction = (kind = ''): ArticleClickAction =>
  Object.hasOwn(CLICK_ACTIONS, kind) ? CLICK_ACTIONS[kind] : DEFAULT_CLICK_ACTION;
