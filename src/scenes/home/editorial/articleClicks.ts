import type { RouteName } from '@/constants/routeNames';

type ArticleClick = {
  route: RouteName;
  /** The AppsFlyer event. */
  clicked: string;
  /** The recommendation engine's event. For news, the article's own page reports it. */
  engineEvent?: string;
};

const CLICKS: Record<string, ArticleClick> = {
  news: { route: 'NewsDetails', clicked: 'news_clicked' },
  interviews: {
    route: 'InterviewDetails',
    clicked: 'interview_clicked',
    engineEvent: 'interview_click',
  },
  interview: {
    route: 'InterviewDetails',
    clicked: 'interview_clicked',
    engineEvent: 'listicle_click',
  },
  listicles: { route: 'ListicleDetails', clicked: 'listicle_clicked', engineEvent: 'listicle_click' },
  review: { route: 'NewsDetails', clicked: 'news_clicked', engineEvent: 'review_click' },
};
const ANY_OTHER: ArticleClick = {
  route: 'NewsDetails',
  clicked: 'news_clicked',
  engineEvent: 'listicle_click',
};

/** Returns what a tap on an article of this kind opens and reports. */
export const articleClick = (kind = ''): ArticleClick =>
  Object.hasOwn(CLICKS, kind) ? CLICKS[kind] : ANY_OTHER;
