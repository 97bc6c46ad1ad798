import { articles, listicles, reviews } from '../sample-server/catalogue/editorial.mjs';
import { actors, personCard } from '../sample-server/catalogue/people.mjs';
import { plans } from '../sample-server/catalogue/plans.mjs';
import { partners, providerRecord } from '../sample-server/catalogue/services.mjs';
import { matches, tournaments } from '../sample-server/catalogue/sports.mjs';
import { isOfKind, titleCard, titleRow, titles } from '../sample-server/catalogue/titles.mjs';
import { createSubscription } from '../sample-server/content/plans.mjs';
import type { RouteName } from '../src/constants/routeNames';

function titleOf(kind: string) {
  const item = titleCard(titles.find(isOfKind(kind))!);
  return { id: item.id, seoKey: item.seo_url, contentType: kind, name: item.name, item };
}
const about = (item: { seo_url: string; strimzo_id: string }) => ({
  strimzo_id: item.strimzo_id,
  seoUrl: item.seo_url,
  item,
});
const film = titleOf('movie');
const service = providerRecord(partners[0]);
const list = { section_title: 'Films', section: 'films', data: titles.slice(0, 20).map(titleRow) };
const plan = plans.find(({ free_plan }) => !free_plan)!;
const userPlan = createSubscription(plan);

/** The params that these pages get from elsewhere in the app. The others need none. */
export const PAGE_PARAMS: Partial<Record<RouteName, object>> = {
  MovieDetail: film,
  ShowDetail: titleOf('show'),
  ShortFilmDetail: titleOf('short_film'),
  DocumentaryDetail: titleOf('documentary'),
  WebSeriesDetail: titleOf('web-series'),
  TVShowsDetail: titleOf('tv-shows'),
  IntermediateScreen: film,
  // The last trailer is the only one that isn't on YouTube.
  Trailer: { ...film, movieId: film.id, selectedIndex: 3 },
  Review: { reviewData: film.item },
  SimilarMovies: { pageName: 'Home', section: 'widget-7', pageTitle: 'For the weekend' },
  SeeAll: { section: 'widget-7', pageTitle: 'For the weekend' },
  CastDetail: { type: 'cast', ...about(personCard(actors[0])) },
  SportsDetail: about(tournaments[0]),
  MatchDetailScreen: about(matches[0]),

  NewsDetails: about(articles[0]),
  QuizDetails: about(articles[0]),
  FeaturesDetails: about(articles[0]),
  BrandstoryDetails: about(articles[0]),
  VideoDetails: about(articles[0]),
  InterviewDetails: about(articles[0]),
  ListicleDetails: about(listicles[0]),
  ReviewDetails: about(reviews[0]),
  CriticReviewDetails: about(reviews[0]),

  ChannelPartnerDetails: { partnerDetails: service, seoUrl: service.seourl },
  ChannelPartnerSeeAll: { partnerDetails: service, item: { ...list, module_name: service.seourl } },
  SubscriptionSeeAll: { item: list },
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
