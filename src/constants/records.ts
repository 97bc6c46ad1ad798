// The records that servers, stores and screens exchange. Each kind has a shape, from which its type is derived.
// Everything that enters the app is parsed with such a shape (see shapes.ts). Servers may leave out any field, so all
// fields are optional. To read another field, add it here first.

import { getCurrencySymbol, normaliseRupeeSign } from './currency';
import {
  anything,
  date,
  endDate,
  flag,
  isRecord,
  kind,
  label,
  listOf,
  number,
  orNull,
  plainText,
  record,
  recordOf,
  text,
  textOrNumber,
  webUrl,
  type RecordShape,
  type Shape,
  type ValueOf,
} from './shapes';

type ContentType =
  'movie' | 'show' | 'short_film' | 'documentary' | 'web-series' | 'tv-shows' | 'sport' | (string & {});

export const namedRecord = record({ _id: text, name: label });
export type NamedRecord = ValueOf<typeof namedRecord>;

const imageRecord = record({ url: webUrl, caption: label }, 'url');

/** The number of titles in a genre, in a language or on a service. */
const titleCounts = { total_movies: number, total_shows: number };

/** A streaming service, as in titles and plans. */
export const providerRecord = record({
  _id: text,
  id: text,
  name: label,
  logo_url: orNull(webUrl),
  icon_url: orNull(webUrl),
  /** Inactive services have a falsy status, so "false" has to become false. */
  status: (value) => flag(value) ?? value,
  seourl: text,
  ...titleCounts,
  total_all_published: number,
  total_movies_published: number,
  total_short_films_published: number,
  total_documentaries_published: number,
  total_shows_published: number,
});
export type ProviderRecord = ValueOf<typeof providerRecord>;

/** Text such as "Rs. 99 a month", or just the amount. */
const watchOptionPrice: Shape<string | number> = (value) => {
  const price = textOrNumber(value);
  return price && typeof price === 'string' ? normaliseRupeeSign(price) : price;
};

/** A service that has the title, and how to watch it there. */
const whereToWatchRecord = record({
  _id: text,
  id: text,
  provider: providerRecord,
  subscription_type: kind,
  movie_url: webUrl,
  show_url: webUrl,
  partner_title_id: text,
  price: watchOptionPrice,
  available_from: date,
  primary_language: namedRecord,
  from_user_subscription: flag,
});
export type WhereToWatchEntry = ValueOf<typeof whereToWatchRecord>;

const episodeRecord = record({
  _id: text,
  strimzo_id: text,
  season_number: number,
  episode_number: number,
  name: label,
  air_date: date,
  run_time: number,
  runTime: text,
  backdrop_url: orNull(webUrl),
  backdrops: listOf(imageRecord),
  poster_url: webUrl,
  where_to_watch: listOf(whereToWatchRecord),
  watch_url: webUrl,
});
export type EpisodeRecord = ValueOf<typeof episodeRecord>;

const episodeRecords = listOf(episodeRecord);
/**
 * Episodes without a season number get the number of the only season, or 1 in a mini-series. If there are several
 * seasons, the number stays missing.
 */
const seriesEpisodes: Shape<EpisodeRecord[]> = (value) => {
  const episodes = episodeRecords(value);
  const seasonlessEpisodes = episodes?.filter(({ season_number }) => season_number === undefined);
  if (!seasonlessEpisodes?.length) return episodes;
  const [onlySeason = 1, ...otherSeasons] = new Set(
    episodes!.flatMap(({ season_number }) => season_number ?? []),
  );
  if (otherSeasons.length === 0)
    seasonlessEpisodes.forEach((episode) => (episode.season_number = onlySeason));
  return episodes;
};

const photoRecord = record(
  {
    _id: text,
    id: text,
    uniqueId: text,
    url: webUrl,
    name: label,
    Title: label,
    caption: label,
    Credit: label,
  },
  'url',
);
export type PhotoRecord = ValueOf<typeof photoRecord>;

export const personRecord = record(
  {
    _id: text,
    id: text,
    strimzo_id: text,
    name: label,
    seo_url: text,
    content_type: kind,
    headshot: webUrl,
    image_url: orNull(webUrl),
    gender: text,
    profession: listOf(text),
    born_on: date,
    full_bio: text,
    short_bio: text,
  },
  '_id',
  'id',
  'name',
);
export type PersonRecord = ValueOf<typeof personRecord>;

const trailerVideoRecord = record({
  _id: text,
  title: label,
  video_url: webUrl,
  thumbnail_url: webUrl,
  url: webUrl,
  order: number,
  providers: listOf(namedRecord),
});
export type TrailerVideoRecord = ValueOf<typeof trailerVideoRecord>;

const publisherRecord = record({ name: label, logo_url: webUrl, url: webUrl });

const sharedArticleFields = {
  strimzo_id: text,
  cover_image: imageRecord,
  seo_url: text,
  permalink: text,
  canonical_url: webUrl,
  is_open_in_webview: flag,
  source: publisherRecord,
};

/** A record needs at least one of these fields to count as an article. */
const ARTICLE_KEY_FIELDS = ['title', 'headline', 'name', 'seo_url', 'strimzo_id', '_id'] as const;

/** A news article, interview or listicle. */
export const articleRecord = record(
  {
    ...sharedArticleFields,
    _id: text,
    content_type: kind,
    news_type: text,
    title: label,
    headline: label,
    name: label,
    images: listOf(imageRecord),
    published_on: date,
    published_date: date,
    publisher: label,
    category: text,
    /** In a title's or person's `news` list, each article has these fields in a nested record. */
    news: record(sharedArticleFields),
  },
  ...ARTICLE_KEY_FIELDS,
  'news',
);

const criticReviewFields = {
  ...articleRecord.fields,
  /** Out of 5. Some publishers send it as text. */
  rating: textOrNumber,
  languages: listOf(namedRecord),
};

/** A review, as in a title's `reviews`. */
const criticReviewRecord = record({ ...criticReviewFields, critic_review: record(criticReviewFields) });
export type CriticReviewRecord = ValueOf<typeof criticReviewRecord>;

/** A film, series, short film, documentary or sports record as the content server returns it. */
export const titleRecord = record(
  {
    _id: text,
    id: text,
    strimzo_id: text,
    movie_id: textOrNumber,
    name: label,
    content_type: kind as Shape<ContentType>,
    seo_url: text,
    permalink: text,
    posters: listOf(webUrl),
    backdrops: listOf(imageRecord),
    s3_backdrop: listOf(webUrl),
    sub_posters: listOf(record({ image_url: webUrl }, 'image_url')),
    photos: listOf(photoRecord),
    images: webUrl,
    genres: listOf(namedRecord),
    primary_language: namedRecord,
    release_date: date,
    release_year: orNull(number),
    show_end_year: orNull(number),
    runTime: text,
    run_time: number,
    is_running_in_theaters: flag,
    full_synopsis: text,
    short_synopsis: text,
    certifications: listOf(record({ certification: text })),
    /** The app only needs to know how many seasons there are. */
    seasons: listOf(record({})),
    episodes: seriesEpisodes,
    videos_trailers: listOf(trailerVideoRecord),
    casts: listOf(record({ cast: personRecord, character_name: label }, 'cast')),
    crews: listOf(record({ crew: personRecord, role_name: label }, 'crew')),
    reviews: listOf(criticReviewRecord),
    news: listOf(articleRecord),
    where_to_watch: listOf(whereToWatchRecord),
    match_score: number,
    strimzo_rating: orNull(number),
    critics_score: orNull(number),
    rating: number,
    recommendation_reason: label,

    // Sports records only.
    tournament: record({ _id: text }),
    tournament_name: label,
    format: text,
    sports_category: text,
    backdrop_url: webUrl,

    // Set on the device, never sent by a server.
    liked: flag,
    disliked: flag,
    hidden: flag,
    addedToWatchList: flag,
  },
  '_id',
  'id',
  'strimzo_id',
  'seo_url',
  'name',
);
export type TitleRecord = ValueOf<typeof titleRecord>;

/** A tournament or match, as on its own page and in sports lists. */
export const sportsRecord = record(
  {
    ...titleRecord.fields,
    cover_image: webUrl,
    languages: listOf(namedRecord),
    other_languages: listOf(namedRecord),
    event_schedule_start_date: date,
    event_schedule_end_date: date,
    is_live_match: flag,
    /** The matches of a tournament. The services of the first match apply to the whole tournament. */
    matches: listOf(
      record({
        where_to_watch: titleRecord.fields.where_to_watch,
        certifications: titleRecord.fields.certifications,
      }),
    ),
  },
  '_id',
  'id',
  'strimzo_id',
  'name',
);
export type SportsRecord = ValueOf<typeof sportsRecord>;

/** In search results, genres are strings. In all other responses, they're records. */
const genreName: Shape<string> = (value) => label(isRecord(value) ? value.name : value);

/** A title, person, article or sports record in search results, all in the same format. */
export const searchResultRecord = record(
  { ...titleRecord.fields, genres: listOf(genreName), language: text, published_on: date },
  '_id',
  'id',
);

export const personDetailRecord = record(
  {
    ...personRecord.fields,
    photos: listOf(photoRecord),
    movies: listOf(record({ movie: titleRecord }, 'movie')),
    shows: listOf(record({ show: titleRecord }, 'show')),
    popular_for: listOf(record({ movie: titleRecord, show: titleRecord }, 'movie', 'show')),
    news: listOf(articleRecord),
  },
  '_id',
  'id',
  'name',
);
export type PersonDetailRecord = ValueOf<typeof personDetailRecord>;

/** A review, with the titles that it's about. */
export const reviewRecord = record(
  {
    ...criticReviewFields,
    movies: listOf(titleRecord),
    shows: listOf(titleRecord),
  },
  ...ARTICLE_KEY_FIELDS,
);
export type ReviewRecord = ValueOf<typeof reviewRecord>;

/** An article, review or listicle, as shown on its own page. */
export const fullArticleRecord = record(
  {
    ...reviewRecord.fields,
    short_description: text,
    description: text,
    meta_title: label,
    /** Who chose the articles below this one: an algorithm if "algo-based" or missing, otherwise our editors. */
    similar_news_type: text,
    /** The body in blocks. `content` is HTML or a URL, depending on the type. */
    content: listOf(record({ type: text, content: text, caption: label }, 'content')),
    /** The entries of a listicle. */
    list: listOf(
      record({
        order: number,
        movie: titleRecord,
        show: titleRecord,
        cast: personRecord,
        crew: personRecord,
      }),
    ),
  },
  'title',
  'headline',
  'name',
);
export type FullArticleRecord = ValueOf<typeof fullArticleRecord>;

/** Finds the only number in text such as "₹1,799.00". */
const extractAmount = (price: string) => /^\D*(\d[\d,]*(\.\d+)?)\D*$/.exec(price)?.[1].replaceAll(',', '');

/** Rounded to two decimals, because percentage discounts can leave fractions of the smallest coin. */
export const money: Shape<number> = (value) => {
  const amount = number(value) ?? (typeof value === 'string' ? number(extractAmount(value)) : undefined);
  return amount && Math.round(amount * 100) / 100;
};

const currencySymbol: Shape<string> = (value) => {
  const raw = text(value);
  return raw && getCurrencySymbol(raw);
};

/** A plan with only the prices that the server sent, because coupons without a `price_after_discount` are rejected. */
export const planRecord = record(
  {
    _id: text,
    id: text,
    /** Also the product ID in the App Store. `product_id` is only for analytics. */
    plan_code: text,
    product_id: text,
    name: label,
    description: plainText,
    price: money,
    discount: money,
    currency_symbol: currencySymbol,
    plan_discount: record({
      actual_price: money,
      price_after_discount: money,
      discount_value: money,
      coupon_discount: money,
      promo_discount: money,
    }),
    duration: textOrNumber,
    free_plan: flag,
    free_for: textOrNumber,
    recommended_plan: flag,
    providers: listOf(providerRecord),
    catalog_images: listOf(record({ image: record({ image_url: webUrl }) })),
    subscription_plan_background_image: listOf(record({ image_url: webUrl })),
  },
  '_id',
  'id',
  'plan_code',
  'name',
);
export type SubscriptionPlan = ValueOf<typeof planRecord>;

/** A plan on sale. Without a discount, its price becomes the `price_after_discount`. */
export const pricedPlanRecord: Shape<SubscriptionPlan> = (value) => {
  const plan = planRecord(value);
  const { plan_discount: prices, price } = plan ?? {};
  const finalPrice = prices?.price_after_discount ?? prices?.actual_price ?? price;
  if (!plan || finalPrice === undefined) return plan;
  // Servers may leave out the discount if there is none, and the currency if it's their own country's.
  plan.plan_discount = { ...prices, price_after_discount: finalPrice };
  plan.currency_symbol ||= '₹';
  return plan;
};

/** A plan that the user has, or has had. */
export const userSubscriptionRecord = record({
  plan_code: text,
  product_id: text,
  subscription_id: text,
  name: label,
  description: plainText,
  price: money,
  duration: textOrNumber,
  status: kind as Shape<'live' | 'non_renewing' | 'cancelled' | (string & {})>,
  purchase_date: date,
  expiry: endDate,
  cancellation_date: date,
  free_plan: flag,
  /**
   * Set by the app if the plan expired days ago, but the server still reports it as live. The user can still watch
   * everything in it, but also pay for it again.
   */
  isOverdue: flag,
  providers: listOf(providerRecord),
});
export type UserSubscription = ValueOf<typeof userSubscriptionRecord>;

const PAYMENT_ENDPOINTS = ['gateway', 'appStore', 'appStoreUpgrade'] as const;

/** A purchase as saved on the device before the user can pay. It usually stays there until the outcome is final. */
export const paymentRecord = record({
  /** The ID that the payment gateway or store gave the payment. Until there is one, this identifies the order. */
  id: text,
  planCode: text,
  planName: text,
  clientId: text,
  /** Selects the endpoint that receives the receipt. */
  reportTo: (value) => PAYMENT_ENDPOINTS.find((name) => name === value),
  /** Proof of payment, with the gateway's or store's field names. Without it, the user may or may not have paid. */
  receipt: recordOf(text),
  /** The server has accepted the receipt, but may not have activated the plan yet. */
  isAccepted: flag,
  /** When the receipt was first sent to the server. */
  toldAt: number,
  /** The last time that the payment sheet was known to be open. */
  openAt: number,
  /** The ID and expiry date of each plan that the buyer already had, one per line. A renewal changes the date. */
  termBefore: text,
  /** The code of the plan that the buyer agreed to give up. */
  givesUp: text,
  /** A plan that the buyer has bought since, and loses if this payment succeeds. */
  alsoEnds: userSubscriptionRecord,
  /** Paid by a guest, so the plan belongs to their guest account. */
  isGuests: flag,
  /** The ID of the guest account. It's kept here because `clientId` changes when the user signs in. */
  guestId: text,
  /**
   * The subscription ID of the plan that the guest got, or "" if unknown. The payment is kept, so that the plan
   * can move to the account that signs in next.
   */
  guestsPlan: text,
  /**
   * Set if the guest's plan isn't moved to the user's account. Identifies that account and the plan it had then. The
   * app only tries again if either changes, or if the user tries to buy the guest's plan.
   */
  declinedBy: text,
  /** Whether `declinedBy` is set because the server refused to move the plan. */
  isRefused: flag,
});
export type PaymentRecord = ValueOf<typeof paymentRecord>;

const playbackSourceRecord = record(
  {
    playback_url: text,
    format: text as Shape<'VOD_HLS' | 'VOD_DASH' | 'DEEP_LINK' | 'DEEP_LINK_WEB' | (string & {})>,
    keys: listOf(record({ license_url: text })),
    appStoreLink: text,
    /** The link only opens the home page of the partner's app, so a link to the title must be appended. */
    addSeoUrl: flag,
  },
  'playback_url',
  'format',
);
export type PlaybackSource = ValueOf<typeof playbackSourceRecord>;

/** How to play a partner's title, or why it can't be played. */
export const playbackResponse = record({
  success: flag,
  /** Not the HTTP status: 406 if the user must sign in, 429 if there are too many devices. */
  status: number,
  message: text,
  msg: text,
  playback: listOf(playbackSourceRecord),
  subtitles: listOf(record({ language: text, content: text }, 'content')),
  values: record({ token: text, kid: text }),
});
export type PlaybackResponse = ValueOf<typeof playbackResponse>;

export const homeWidgetRecord = record(
  {
    title: label,
    section: text,
    template_name: text,
    content_type: kind,
    ad_code: text,
    ad_size: text,
    is_language_specific: flag,
  },
  'section',
  'template_name',
);
export type HomeWidgetEntry = ValueOf<typeof homeWidgetRecord>;

export const languageRecord = record(
  { _id: text, strimzo_id: text, language: label, icon: orNull(webUrl), ...titleCounts },
  'language',
);
export type LanguageRecord = ValueOf<typeof languageRecord>;

/** The genre picker leaves out genres without `icon_url`. If it's null, the genre is shown without an image. */
export const genreRecord = record(
  { _id: text, name: label, icon_url: orNull(webUrl), ...titleCounts },
  'name',
);
export type GenreRecord = ValueOf<typeof genreRecord>;

/** A streaming service as listed in the catalogue. Titles and plans have a `ProviderRecord` instead. */
export const catalogueServiceRecord = record({
  _id: text,
  strimzo_id: text,
  provider: label,
  logo_url: orNull(webUrl),
});
export type CatalogueServiceRecord = ValueOf<typeof catalogueServiceRecord>;

/** The signed-in user, as described by the sign-on server. */
export const ssoUserRecord = record({
  /** Requests send this as `client_id` and `user_id`. */
  clientId: text,
  name: text,
  email: text,
  cellNumber: text,
  contactNumber: text,
  profile_url: text,
  registered: flag,
  isOnboarded: flag,
  isMergeable: flag,
  isDummyUser: flag,
});
export type SsoUserData = ValueOf<typeof ssoUserRecord>;

/** The user's details for display. */
export const userInfoRecord = record({
  userName: text,
  userEmail: text,
  userNumber: text,
  userImage: text,
  /** This field and those below are only filled for guest accounts. */
  userId: text,
  receiptData: text,
  isUserDummy: flag,
});
export type UserInfoRecord = ValueOf<typeof userInfoRecord>;

/** The preferences that the server stores for a user or device. */
export const storedPreferencesRecord = record({
  isOnboarded: flag,
  language_pref: listOf(languageRecord),
  provider_pref: listOf(catalogueServiceRecord),
  genre_pref: listOf(genreRecord),
  cast_pref: listOf(record({ _id: text, name: label, image_url: orNull(webUrl) }, 'name')),
  crew_pref: listOf(record({ _id: text, crew: label, crew_url: orNull(webUrl) }, 'crew')),
  movie_likes: listOf(titleRecord),
  show_likes: listOf(titleRecord),
  movie_dislikes: listOf(titleRecord),
  show_dislikes: listOf(titleRecord),
});
export type StoredUserPreferences = ValueOf<typeof storedPreferencesRecord>;

/** An ad among the titles of a carousel. */
const bannerRecord = record({
  _id: text,
  name: label,
  banner_type: text,
  images: listOf(webUrl),
  custom_text: label,
  custom_cta_text: label,
  /** The target of a tap: the URL of a title or article, "/plans", or the code of a plan. */
  cta_mobile: text,
});
export type BannerRecord = ValueOf<typeof bannerRecord>;

const rankedFields = {
  banner: bannerRecord,
  movie: titleRecord,
  show: titleRecord,
  sport: titleRecord,
  review: reviewRecord,
  news: articleRecord,
  listicle: articleRecord,
  article: articleRecord,
  provider: record({ ...catalogueServiceRecord.fields, ...providerRecord.fields }),
  plan: pricedPlanRecord,
  subscription_plan: pricedPlanRecord,
  /** If this is set, the entry is an offer to upgrade the plan, not a streaming service. */
  upgrade_plan: anything,
};

/** One entry of a ranking: its position, and the one record in it. */
const rankingEntryRecord = record(
  {
    ...rankedFields,
    order: number,
    /** In carousels, the name of the field that holds the record. */
    content_type: kind,
  },
  ...(Object.keys(rankedFields) as (keyof typeof rankedFields)[]),
);
export type RankingEntry = ValueOf<typeof rankingEntryRecord>;

/** A device that is signed in to the account. Keep its token out of logs, events and URLs. */
export const deviceLoginRecord = record(
  {
    device_name: text,
    device_unique_id: text,
    login_time: textOrNumber,
    is_active: flag,
    token: text,
    user_id: text,
  },
  'device_unique_id',
  'device_name',
);
export type DeviceLogin = ValueOf<typeof deviceLoginRecord>;

/**
 * A reason for deleting the account. Users explain "Others" in their own words. The record is sent back to the server
 * as it came, so don't add `_id` here: `record` would fill it from `id`.
 */
export const deletionReasonRecord = record({ name: label, previewOrder: number }, 'name');
export type DeletionReason = ValueOf<typeof deletionReasonRecord>;

/** What users lose when they delete their account. */
export const deletionProductInfoRecord = record({
  products: listOf(record({ name: label, logo: webUrl }, 'name')),
  subscriberText: text,
  nonSubscriberText: text,
  noteText: text,
});
export type DeletionProductInfo = ValueOf<typeof deletionProductInfoRecord>;

/** The pagination fields of a paged response. Servers may omit some of them, or send 0 for missing ones. */
const paginationFields = { nextPage: number, lastPage: number, currentPage: number, totalDocuments: number };
export type Pagination = {
  nextPage?: number;
  lastPage?: number;
  currentPage?: number;
  totalDocuments?: number;
};

/** Returns the number of the next page: 0 if there is none, undefined if the server doesn't say. */
function getNextPage(pagination: Pagination, isEmpty: boolean): number | undefined {
  const { nextPage, lastPage, currentPage, totalDocuments } = pagination;
  // Some servers name a next page even if nothing was found.
  if (isEmpty && (totalDocuments === 0 || lastPage === 0)) return 0;
  if (!lastPage || !currentPage) return nextPage;
  return currentPage < lastPage ? (nextPage ?? currentPage + 1) : 0;
}

/** Servers written in Go send null for an empty list. Without pagination, null may mean a failure, so it stays. */
function replaceNullLists(page: unknown, listNames: string[]) {
  if (!isRecord(page) || listNames.some((name) => Array.isArray(page[name]))) return;
  const hasPagination = Object.keys(paginationFields).some((name) => name in page);
  for (const name of listNames) if (hasPagination && page[name] === null) page[name] = [];
}

/** Whether a page has no entries. Null entries count, because the next page may have real ones. */
const isEmptyPage = (value: unknown, listNames: string[]) =>
  isRecord(value) &&
  listNames.some((name) => Array.isArray(value[name])) &&
  !listNames.some((name) => Array.isArray(value[name]) && value[name].length > 0);

/**
 * A response with one page of a list: `paged({ movies: listOf(titleRecord) })`. Its `nextPage` says whether the list
 * continues. If the server doesn't say, an empty page ends the list. A short page doesn't, because servers leave out
 * titles that are no longer in the catalogue. To load more pages, use `src/utils/pagedLists.ts`, which knows how
 * servers number them.
 */
export const paged = <Lists extends Record<string, Shape<unknown>>>(
  lists: Lists,
): Shape<ValueOf<RecordShape<typeof paginationFields & Lists>>> => {
  const pageShape = record({ ...paginationFields, ...lists });
  const listNames = Object.keys(lists);
  const parsePage: ReturnType<typeof paged<Lists>> = (value) => {
    replaceNullLists(value, listNames);
    const isEmpty = isEmptyPage(value, listNames);
    const parsed = pageShape(value);
    const nextPage = parsed && (getNextPage(parsed as Pagination, isEmpty) ?? (isEmpty ? 0 : undefined));
    return parsed && nextPage !== undefined ? Object.assign(parsed, { nextPage }) : parsed;
  };
  const createEmptyBody = () => ({ ...Object.fromEntries(listNames.map((name) => [name, []])), nextPage: 0 });
  return Object.assign(parsePage, { createEmptyBody });
};

/** Like `paged`, but for lists that are never empty, such as the widgets of a page. */
export const pagedNonEmpty = <Lists extends Record<string, Shape<unknown>>>(lists: Lists) =>
  Object.assign(paged(lists), { isNeverEmpty: true });

export const sportsResponse = paged({ result: listOf(sportsRecord) });

const RANKED_TITLE_FIELDS = ['movie', 'show', 'sport'] as const;
const rankingEntries = listOf(rankingEntryRecord);
/** Removes duplicate titles, which editors add by mistake. Banners may repeat. */
const entriesWithUniqueTitles: Shape<RankingEntry[]> = (value) => {
  const seenIds = new Set<string>();
  return rankingEntries(value)?.filter((entry) => {
    const { _id, strimzo_id } = RANKED_TITLE_FIELDS.map((field) => entry[field]).find(Boolean) ?? {};
    const id = _id ?? strimzo_id;
    return !id || (!seenIds.has(id) && seenIds.add(id));
  });
};

export const rankingResponse = pagedNonEmpty({ rank: entriesWithUniqueTitles });
export type RankingResponse = ValueOf<typeof rankingResponse>;

/** The deck leaves out titles whose type is null, but not those without a type field. */
const deckTitle: Shape<TitleRecord> = (value) =>
  isRecord(value) && value.content_type === null ? undefined : titleRecord(value);
export const deckRankingResponse = paged({
  rank: listOf(record({ movie: deckTitle, show: deckTitle, order: number }, 'movie', 'show')),
});

/** An entry of a saved Home section: a title or a ranking entry. */
export const homeSectionEntry: Shape<TitleRecord | RankingEntry> = (value) =>
  isRecord(value) && Object.keys(rankedFields).some((field) => isRecord(value[field]))
    ? rankingEntryRecord(value)
    : titleRecord(value);
