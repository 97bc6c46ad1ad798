import type { RouteName } from '@/constants/routeNames';

type StripClick = {
  route: RouteName;
  /** The page of a news article reports the tap itself. */
  event?: string;
  /** What events call the list. */
  pageName: string;
};

const CLICKS: Record<string, StripClick> = {
  news: { route: 'NewsDetails', pageName: 'NewsRoom' },
  reviews: { route: 'NewsDetails', event: 'review_click', pageName: 'Reviews' },
  interviews: { route: 'InterviewDetails', event: 'interview_click', pageName: 'interviews' },
  interview: { route: 'InterviewDetails', event: 'listicle_click', pageName: 'Strimzo Lists' },
  listicles: { route: 'ListicleDetails', event: 'listicle_click', pageName: 'Strimzo Lists' },
};
const ANY_OTHER: StripClick = { route: 'NewsDetails', event: 'listicle_click', pageName: 'Strimzo Lists' };

/** What a tap on an article of a strip opens and reports, by the kind of the article. */
export const stripClick = (kind = ''): StripClick => (Object.hasOwn(CLICKS, kind) ? CLICKS[kind] : ANY_OTHER);

/** Where the tap happened: the widget of Home behind the list, or the list itself. */
export const stripLocation = (pageName: string, titleOfWidget?: string): string =>
  `homeScreen_seeall_${(titleOfWidget ? titleOfWidget.replaceAll(' ', '_') : pageName).toLowerCase()}`;
