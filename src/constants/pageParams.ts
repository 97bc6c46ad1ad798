import type { EpisodeRecord, RankingRow, TitleRecord, TrailerRecord, WhereToWatchEntry } from './records';
import type { RouteName } from './routeNames';

/** What a link or a push hands to the page it opens, whichever page that is. */
export type DeepLinkParams = {
  selectedItem?: string;
  event?: unknown;
  pageName?: string;
  seoUrl?: string;
  providerId?: string | null;
  couponData?: string | null;
  partnerDetails?: { id?: string; seourl?: string };
};

/** What the page of a title is opened with. `source` names the page or list that opens it. */
export type TitleDetailParams = DeepLinkParams & {
  id?: string;
  seoKey?: string;
  contentType?: string;
  name?: string;
  source?: string;
  /** The whole offer, in spite of its name. */
  providerName?: WhereToWatchEntry | null;
  showMovieAndTrailerButton?: boolean;
  showOnlyMovieButton?: boolean;
  item?: TitleRecord;
  /** The title as the tapped card drew it. */
  clickedData?: TitleRecord;
  watchlistMovieShow?: boolean;
  /** Where on its page the card stood, for events. */
  section?: string;
  sourceWidget?: string;
  sectionTitle?: string;
  timeSection?: string;
  keywordSearched?: string;
  /** What somebody has said to find the title, and whether they asked where to watch it. */
  VoiceKeywordSearch?: string;
  VoiceKeywordproviders?: boolean;
  calendar?: boolean;
  /** Other ways to say which title is meant, for openers outside the app's own pages. */
  params?: { seoUrl?: string };
  seoUrl1?: string;
  seoUrl2?: string;
  /** Goes before `contentType`. */
  format?: string;
};

/** The trailer page plays the trailers of one title, or a list that Home has put together. */
export type TrailerParams = {
  /** Names the page that opens it. */
  pageName?: string;
  movieId?: string | null;
  /** Where in the list to begin. */
  selectedIndex?: number;
  contentType?: string;
  movieOrShowName?: string;
  /** The title, when its card was tapped. */
  item?: TitleRecord;
  /** The title, when one of the videos on its own page was tapped. */
  movieOrShowData?: TitleRecord;
  contentTypeOfSelected?: string;

  // From Home: one trailer of each title, and the titles that they belong to.
  trailersList?: TrailerRecord[];
  newData?: RankingRow[];
  allData?: TitleRecord[];
  /** Where in `allData` the title of the first trailer stands. */
  selectedIndex2?: number;
};

/** What the page of a person is opened with. A link brings `seoUrl` alone. */
export type PersonPageParams = DeepLinkParams & {
  id?: string;
  /** "cast" or "crew" */
  type?: string;
  contentType?: string;
  source?: string;
  /** The person's key with its last part apart, as some links write it. */
  seoUrl1?: string;
  seoUrl2?: string;
  sourceWidget?: string;
  keywordSearched?: string;
};

/** What each page is opened with. Whoever opens a page and the page itself are both checked by this. */
export interface PageParams {
  // Titles
  MovieDetail: TitleDetailParams;
  ShowDetail: TitleDetailParams;
  ShortFilmDetail: TitleDetailParams;
  DocumentaryDetail: TitleDetailParams;
  WebSeriesDetail: TitleDetailParams;
  TVShowsDetail: TitleDetailParams;
  IntermediateScreen: TitleDetailParams;

  /** The photos of the title that is open, or with the type "Cast" those of the person. */
  Photos: { type?: string; castName?: string };
  AllEpisodes: { source?: string; onSelect?: (episode: EpisodeRecord) => void };

  // People
  CastDetail: PersonPageParams;

  // Player and trailers
  Trailer: TrailerParams;

  // Plans and purchases

  // For You, calendar, refine

  // Search

  // Preferences

  // Accounts

  // Profile and settings

  // Sports

  // Browse lists

  // Articles
}

/** Pages without an entry above take anything. */
export type ParamsOf<Name extends RouteName> = Name extends keyof PageParams
  ? PageParams[Name]
  : Record<string, unknown>;
