import { articles, listicles, reviews } from '../sample-server/catalogue/editorial.mjs';
import { actors, toShortPersonRecord } from '../sample-server/catalogue/people.mjs';
import { plans } from '../sample-server/catalogue/plans.mjs';
import { partners, toProviderRecord } from '../sample-server/catalogue/services.mjs';
import { matches, tournaments } from '../sample-server/catalogue/sports.mjs';
import { isOfType, toShortTitleRecord, toTitleEntry, titles } from '../sample-server/catalogue/titles.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import type { RouteName } from '../src/constants/routeNames';

function getTitleParams(contentType: string) {
  const item = toShortTitleRecord(titles.find(isOfType(contentType))!);
  return { id: item.id, seoKey: item.seo_url, contentType, name: item.name, item };
}
const getDetailParams = (item: { seo_url: string; strimzo_id: string }) => ({
  strimzo_id: item.strimzo_id,
  seoUrl: item.seo_url,
  item,
});
const filmParams = getTitleParams('movie');
const service = toProviderRecord(partners[0]);
const seeAllList = { section_title: 'Films', section: 'films', data: titles.slice(0, 20).map(toTitleEntry) };
const plan = plans.find(({ free_plan }) => !free_plan)!;
const userPlan = createSubscription(plan);

/** The parameters that the rest of the app passes to these pages. Other pages need none. */
export const PAGE_PARAMS: Partial<Record<RouteName, object>> = {
  MovieDetail: filmParams,
  ShowDetail: getTitleParams('show'),
  ShortFilmDetail: getTitleParams('short_film'),
  DocumentaryDetail: getTitleParams('documentary'),
  WebSeriesDetail: getTitleParams('web-series'),
  TVShowsDetail: getTitleParams('tv-shows'),
  IntermediateScreen: filmParams,
  // Selects the last trailer, because it's the only one that isn't on YouTube.
  Trailer: { ...filmParams, movieId: filmParams.id, selectedIndex: 3 },
  Review: { reviewData: filmParams.item },
  SimilarMovies: { pageName: 'Home', section: 'widget-7', pageTitle: 'For the weekend' },
  SeeAll: { section: 'widget-7', pageTitle: 'For the weekend' },
  CastDetail: { type: 'cast', ...getDetailParams(toShortPersonRecord(actors[0])) },
  SportsDetail: getDetailParams(tournaments[0]),
  MatchDetailScreen: getDetailParams(matches[0]),

  NewsDetails: getDetailParams(articles[0]),
  QuizDetails: getDetailParams(articles[0]),
  FeaturesDetails: getDetailParams(articles[0]),
  BrandstoryDetails: getDetailParams(articles[0]),
  VideoDetails: getDetailParams(articles[0]),
  InterviewDetails: getDetailParams(articles[0]),
  ListicleDetails: getDetailParams(listicles[0]),
  ReviewDetails: getDetailParams(reviews[0]),
  CriticReviewDetails: getDetailParams(reviews[0]),

  ChannelPartnerDetails: { partnerDetails: service, seoUrl: service.seourl },
  ChannelPartnerSeeAll: { partnerDetails: service, item: { ...seeAllList, module_name: service.seourl } },
  SubscriptionSeeAll: { item: seeAllList },
  SubscriptionPlanDetail: { item: plan },
  ApplyCoupon: { plansData: plan },
  PurchaseRazorPay: { plansData: plan },
  InApp: { plansData: plan },
  InAppPurchase: { plansData: plan },
  SubscriptionManage: { plan: userPlan },
  CancelSubscription: { plan: userPlan },
  SubsWebView: { url: 'https://www.strimzo.example/terms', title: 'Terms' },
  supportPages: { titleName: 'About Us' },
};
