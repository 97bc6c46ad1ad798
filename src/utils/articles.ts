import { CONTENT } from '@/constants/contentTypes';
import { CONTENT_PUBLISHERS, CONTENT_PUBLISHERS_CODE } from '@/constants/publishers';
import { NO_PICTURE } from './pictures';

type Picture = { url?: string | null; caption?: string };

/** The fields that plain and wrapped articles share. */
type ArticleFacts = {
  strimzo_id?: string;
  cover_image?: Picture | null;
  seo_url?: string;
  is_open_in_webview?: boolean;
  canonical_url?: string;
  permalink?: string;
};

/** An article from the news service. In the `news` list of a title or person, `news` holds the `ArticleFacts`. */
type NewsRecord = ArticleFacts & {
  content_type?: string;
  news_type?: string;
  title?: string;
  headline?: string;
  published_date?: string;
  published_on?: string;
  publisher?: string;
  source?: { name?: string; logo_url?: string } | null;
  news?: ArticleFacts | null;
};

type ListArticleRecord = {
  content_type?: string;
  strimzo_id?: string;
  name?: string;
  images?: Picture[];
  published_on?: string;
  seo_url?: string;
  permalink?: string;
  category?: unknown;
};

/** One card of an editorial list. */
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

function newsItem(record: NewsRecord, plain: boolean): NewsItem {
  const facts: ArticleFacts = plain ? record : (record.news ?? {});
  const coverImage = facts.cover_image?.url || NO_PICTURE;
  const title = plain ? record.title || record.headline : record.headline;
  const publishedOn = plain ? record.published_date || record.published_on : record.published_on;
  return {
    content_type: record.content_type,
    news_type: plain ? record.news_type || record.content_type : record.content_type,
    strimzo_id: record.strimzo_id || record.news?.strimzo_id,
    title,
    headline: record.title || record.headline,
    coverImage,
    cover_image: { url: coverImage },
    publishedOn,
    published_on: publishedOn,
    seo_url: facts.seo_url,
    publisherName: record.source?.name,
    publisher: record.publisher,
    logoUrl: record.source?.logo_url,
    is_open_in_webview: facts.is_open_in_webview,
    canonical_url: facts.canonical_url,
    permalink: facts.permalink,
  };
}

function listArticleItem(record: ListArticleRecord): NewsItem {
  const contentType = record.content_type || CONTENT.LISTICLES;
  const picture = record.images?.[0];
  const coverImage = picture ? (picture.url ?? NO_PICTURE) : NO_PICTURE;
  return {
    content_type: contentType,
    news_type: contentType,
    strimzo_id: record.strimzo_id,
    title: record.name,
    name: record.name,
    coverImage,
    images: [{ url: coverImage, caption: picture?.caption ?? '' }],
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
 * Converts articles to cards. Missing entries stay undefined. `plain` is false for the `news` list of a title or
 * person, whose entries wrap the article.
 */
export function getNews(list: readonly (NewsRecord | Missing)[], plain?: boolean): (NewsItem | undefined)[];
export function getNews(
  list: readonly (NewsRecord | Missing)[] | Missing,
  plain?: boolean,
): (NewsItem | undefined)[] | undefined;
export function getNews(list: readonly (NewsRecord | Missing)[] | Missing, plain = true) {
  return list?.map((record) => (record ? newsItem(record, plain) : undefined));
}

/** Converts listicles to cards. Missing entries stay undefined. */
export const getListiclesNews = (list: readonly (ListArticleRecord | Missing)[]): (NewsItem | undefined)[] =>
  list.map((record) => (record ? listArticleItem(record) : undefined));
