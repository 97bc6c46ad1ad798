// The records that travel between the servers, the stores and the screens.
// Servers leave fields out freely, so nearly everything is optional.

export type ContentType =
  'movie' | 'show' | 'short_film' | 'documentary' | 'web-series' | 'tv-shows' | 'sport' | (string & {});

export type Named = { _id?: string; name?: string };

/** A streaming service as titles and plans carry it. */
export type ProviderRecord = {
  _id?: string;
  id?: string;
  name?: string;
  logo_url?: string | null;
  status?: unknown;
  seourl?: string;
  total_all_published?: number;
};

/** One offer of a title by a streaming service. */
export type WhereToWatchEntry = {
  _id?: string;
  id?: string;
  provider?: ProviderRecord;
  subscription_type?: string;
  movie_url?: string;
  show_url?: string;
  partner_title_id?: string;
  price?: string | number;
  available_from?: string;
};

export type EpisodeRecord = {
  strimzo_id?: string;
  season_number?: number;
  episode_number?: number;
  name?: string;
  air_date?: string;
  run_time?: number;
  runTime?: string;
  backdrop_url?: string | null;
  backdrops?: { url?: string }[];
  poster_url?: string;
  where_to_watch?: WhereToWatchEntry[];
  watch_url?: string;
};

export type PersonRecord = {
  _id?: string;
  name?: string;
  seo_url?: string;
  headshot?: string;
  gender?: string;
  profession?: string[];
  full_bio?: string;
  short_bio?: string;
};

export type TrailerRecord = {
  _id?: string;
  title?: string;
  video_url?: string;
  thumbnail_url?: string;
  order?: number;
};

/** A film, series, short film, documentary or sports item as the content API returns it. */
export type TitleRecord = {
  _id?: string;
  id?: string;
  strimzo_id?: string;
  movie_id?: string | number;
  name?: string;
  content_type?: ContentType;
  seo_url?: string;
  permalink?: string;
  posters?: string[];
  backdrops?: { url?: string }[];
  s3_backdrop?: string[];
  sub_posters?: { image_url?: string }[];
  photos?: unknown[];
  images?: string;
  genres?: Named[];
  primary_language?: { name?: string };
  release_date?: string;
  release_year?: number | null;
  runTime?: string;
  run_time?: number;
  is_running_in_theaters?: boolean;
  full_synopsis?: string;
  short_synopsis?: string;
  certifications?: { certification?: string }[];
  seasons?: unknown[];
  episodes?: EpisodeRecord[];
  videos_trailers?: TrailerRecord[];
  casts?: { cast?: PersonRecord; character_name?: string }[];
  crews?: { crew?: PersonRecord; role_name?: string }[];
  reviews?: unknown[];
  news?: unknown[];
  where_to_watch?: WhereToWatchEntry[];
  match_score?: number;
  strimzo_rating?: number | null;
  rating?: number;
  recommendation_reason?: string;

  // Sports items only.
  tournament?: { _id?: string };
  tournament_name?: string;
  format?: string;
  sports_category?: string;

  // Set on the device, never sent by a server.
  liked?: boolean;
  disliked?: boolean;
  hidden?: boolean;
  addedToWatchList?: boolean;
};

export type SubscriptionPlan = {
  _id?: string;
  id?: string;
  plan_code?: string;
  product_id?: string;
  name?: string;
  description?: string;
  price?: number;
  discount?: number;
  currency_symbol?: string;
  plan_discount?: { price_after_discount?: number; coupon_discount?: number; promo_discount?: number };
  free_plan?: boolean;
  free_for?: unknown;
  recommended_plan?: boolean;
  providers?: ProviderRecord[];
  catalog_images?: unknown[];
  subscription_plan_background_image?: { image_url?: string }[];
};

export type UserSubscription = {
  plan_code?: string;
  product_id?: string;
  subscription_id?: string;
  name?: string;
  description?: string;
  price?: number;
  duration?: string | number;
  status?: 'live' | 'non_renewing' | 'cancelled' | (string & {});
  purchase_date?: string;
  expiry?: string;
  cancellation_date?: string;
  free_plan?: boolean;
  providers?: ProviderRecord[];
};

/** The counters of every paged answer; 0 or absent means that there is no such page. */
export type PageCounters = { nextPage?: number; lastPage?: number; currentPage?: number };

export type HomeWidgetEntry = {
  title?: string;
  section?: string;
  template_name?: string;
  content_type?: string;
  ad_code?: string;
  ad_size?: string;
  is_language_specific?: boolean;
};

/** A content language of the catalogue. */
export type LanguageRecord = { _id?: string; strimzo_id?: string; language?: string };

export type GenreRecord = { _id?: string; name?: string; icon_url?: string | null };

/** A streaming service as the catalogue lists it; titles and plans carry a `ProviderRecord`. */
export type ServiceRecord = {
  _id?: string;
  strimzo_id?: string;
  provider?: string;
  logo_url?: string | null;
};

/** A news article, review, interview or list article. */
export type ArticleRecord = {
  _id?: string;
  strimzo_id?: string;
  content_type?: string;
  news_type?: string;
  title?: string;
  headline?: string;
  name?: string;
  seo_url?: string;
  permalink?: string;
  canonical_url?: string;
  is_open_in_webview?: boolean;
  cover_image?: { url?: string };
  images?: { url?: string; caption?: string }[];
  published_on?: string;
  published_date?: string;
  publisher?: string;
  category?: string;
  source?: { name?: string; logo_url?: string };
};

export type ReviewRecord = Omit<ArticleRecord, 'source'> & {
  movies?: TitleRecord[];
  shows?: TitleRecord[];
  /** Out of 5; some publishers send it as text. */
  rating?: number | string;
  languages?: Named[];
  source?: { name?: string; logo_url?: string; url?: string };
};

/** An advertisement among the titles of a carousel. */
export type BannerRecord = {
  _id?: string;
  name?: string;
  banner_type?: string;
  images?: string[];
  custom_text?: string;
  custom_cta_text?: string;
  /** Where a tap leads: a web page, "/plans" or the code of a plan. */
  cta_mobile?: string;
};

/** One row of a ranking: a place, and the one thing that stands there. */
export type RankingRow = {
  order?: number;
  /** The rows of a carousel name the field that holds their record. */
  content_type?: string;
  banner?: BannerRecord;
  movie?: TitleRecord;
  show?: TitleRecord;
  sport?: TitleRecord;
  review?: ReviewRecord;
  news?: ArticleRecord;
  listicle?: ArticleRecord;
  article?: ArticleRecord;
  provider?: ServiceRecord & ProviderRecord;
  plan?: SubscriptionPlan;
  subscription_plan?: SubscriptionPlan;
  /** Offers a bigger plan in place of a provider. */
  upgrade_plan?: unknown;
};

export type RankingResponse = PageCounters & { rank?: RankingRow[] };
