import { CONTENT } from '@/constants/contentTypes';
import { CONTENT_PUBLISHERS, CONTENT_PUBLISHERS_CODE } from '@/constants/publishers';
import { NO_IMAGE } from './imageUrls';

type ImageRecord = { url?: string | null; caption?: string };

/** The fields that some lists nest in `news`. See `NewsRecord`. */
type ArticleFields = {
  strimzo_id?: string;
  cover_image?: ImageRecord | null;
  seo_url?: string;
  is_open_in_webview?: boolean;
  canonical_url?: string;
  permalink?: string;
};

/** An article. The articles of a title or person have their `ArticleFields` in a nested `news` record. */
type NewsRecord = ArticleFields & {
  content_type?: string;
  news_type?: string;
  title?: string;
  headline?: string;
  published_date?: string;
  published_on?: string;
  publisher?: string;
  source?: { name?: string; logo_url?: string } | null;
  news?: ArticleFields | null;
};

type ListicleRecord = {
  content_type?: string;
  strimzo_id?: string;
  name?: string;
  images?: ImageRecord[];
  published_on?: string;
  seo_url?: string;
  permalink?: string;
  category?: unknown;
};

/** A card for an article or listicle. */
export type NewsItem = {
  content_type?: string;
  news_type?: string;
  strimzo_id?: string;
  title?: string;
  headline?: string;
  name?: string;
  category?: unknown;
  coverImage: string;
  cover_image?: { url: string };
  images?: { url: string; caption: string }[];
  publishedOn?: string;
  published_on?: string;
  seo_url?: string;
  permalink?: string;
  canonical_url?: string;
  is_open_in_webview?: boolean;
  publisher?: string;
  publisherName?: string;
  publisherShort?: string;
  logoUrl?: string;
};

type Missing = null | undefined;

function createNewsItem(record: NewsRecord, isFlat: boolean): NewsItem {
  const articleFields: ArticleFields = isFlat ? record : (record.news ?? {});
  const coverImage = articleFields.cover_image?.url || NO_IMAGE;
  const title = isFlat ? record.title || record.headline : record.headline;
  const publishedOn = isFlat ? record.published_date || record.published_on : record.published_on;
  return {
    content_type: record.content_type,
    news_type: isFlat ? record.news_type || record.content_type : record.content_type,
    strimzo_id: record.strimzo_id || record.news?.strimzo_id,
    title,
    headline: record.title || record.headline,
    coverImage,
    cover_image: { url: coverImage },
    publishedOn,
    published_on: publishedOn,
    seo_url: articleFields.seo_url,
    publisherName: record.source?.name,
    publisher: record.publisher,
    logoUrl: record.source?.logo_url,
    is_open_in_webview: articleFields.is_open_in_webview,
    canonical_url: articleFields.canonical_url,
    permalink: articleFields.permalink,
  };
}

function createListicleItem(record: ListicleRecord): NewsItem {
  const contentType = record.content_type || CONTENT.LISTICLES;
  const image = record.images?.[0];
  const coverImage = image?.url ?? NO_IMAGE;
  return {
    content_type: contentType,
    news_type: contentType,
    strimzo_id: record.strimzo_id,
    title: record.name,
    name: record.name,
    coverImage,
    images: [{ url: coverImage, caption: image?.caption ?? '' }],
    publishedOn: record.published_on,
    published_on: record.published_on,
    seo_url: record.seo_url,
    publisher: CONTENT_PUBLISHERS.STRIMZO,
    publisherShort: CONTENT_PUBLISHERS_CODE.STRIMZO,
    permalink: record.permalink,
    category: record.category,
  };
}

/**
 * Converts articles to cards. Missing entries become undefined. `isFlat` is false for the `news` list of a title or
 * person, whose entries have their `ArticleFields` in a nested record.
 */
export function getNews(list: readonly (NewsRecord | Missing)[], isFlat?: boolean): (NewsItem | undefined)[];
export function getNews(
  list: readonly (NewsRecord | Missing)[] | Missing,
  isFlat?: boolean,
): (NewsItem | undefined)[] | undefined;
export function getNews(list: readonly (NewsRecord | Missing)[] | Missing, isFlat = true) {
  return list?.map((record) => (record ? createNewsItem(record, isFlat) : undefined));
}

/** Converts listicles to cards. Missing entries become undefined. */
export const getListiclesNews = (list: readonly (ListicleRecord | Missing)[]): (NewsItem | undefined)[] =>
  list.map((record) => (record ? createListicleItem(record) : undefined));
