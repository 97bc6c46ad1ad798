import type { RouteName } from '@/constants/routeNames';

type ArticleClick = {
  route: RouteName;
  /** What AppsFlyer is told. */
  clicked: string;
  /** What the recommendation engine is told; the page of a news article tells it on its own. */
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

/** What a tap on an article card of Home opens and reports, by the kind of the article. */
export const articleClick = (kind = ''): ArticleClick =>
  Object.hasOwn(CLICKS, kind) ? CLICKS[kind] : ANY_OTHER;
