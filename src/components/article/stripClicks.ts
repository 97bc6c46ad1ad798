import type { RouteName } from '@/constants/routeNames';

type StripClick = {
  route: RouteName;
  /** Undefined for news, whose page reports the tap itself. */
  event?: string;
  /** The list's name in events. */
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

/** Returns what a tap on an article of this kind opens and reports. */
export const stripClick = (kind = ''): StripClick => (Object.hasOwn(CLICKS, kind) ? CLICKS[kind] : ANY_OTHER);

/** The location of a tap in events: the Home widget that led to the list, or else the list itself. */
export const stripLocation = (pageName: string, titleOfWidget?: string): string =>
  `homeScreen_seeall_${(titleOfWidget ? titleOfWidget.replaceAll(' ', '_') : pageName).toLowerCase()}`;
