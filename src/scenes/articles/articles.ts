import type { ArticleParams } from '@/constants/pageParams';
import type { FullArticleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { NO_IMAGE } from '@/utils/imageUrls';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { UI_TEXT } from '@/theme/uiText';

type ArticleKind = 'article' | 'review' | 'listicle';

/** Checks the content type too, because some lists open reviews on the news page. */
export function getArticleKind(routeName: string, contentType = ''): ArticleKind {
  if (routeName === 'ListicleDetails') return 'listicle';
  const isReview = /^(Critic)?ReviewDetails$/.test(routeName) || /^reviews?$/.test(contentType);
  return isReview ? 'review' : 'article';
}

export type AlsoReadKind = 'news' | 'interviews' | 'reviews' | 'listicles';

export function getAlsoReadKind(kind: ArticleKind, routeName: string): AlsoReadKind {
  if (kind === 'article') return routeName === 'InterviewDetails' ? 'interviews' : 'news';
  return kind === 'review' ? 'reviews' : 'listicles';
}

/**
 * Returns the article's key. Cards pass the key itself, but links pass a URL on our website, such as
 * ".../review/a-fine-film" for the key "a-fine-film".
 */
export function getArticleKey(seoUrl = ''): string {
  if (!seoUrl.startsWith(config.WEB_SITE_ROOT)) return seoUrl;
  const path = seoUrl.slice(config.WEB_SITE_ROOT.length).replace(/[?#].*/, '');
  return path.slice(path.indexOf('/') + 1);
}

/**
 * Returns the content above the article's text, and the title that the article is about. Uses the tapped card's data
 * until the article has loaded, and for a missing publisher, score or title.
 */
export function getArticleHeader(
  article: FullArticleRecord | undefined,
  { item = {}, rating, movieOrShowData }: ArticleParams,
) {
  const record = article ?? item;
  const title = article?.movies?.[0] ?? article?.shows?.[0] ?? movieOrShowData;
  const date = getFormattedDateToDisplay(record.published_on, 'D MMM YYYY');
  const dateText = date && `${UI_TEXT.publishedOn} ${date}`;
  const publisher = record.source?.name ?? item.publisherName;
  return {
    headline: record.title || record.headline || record.name || '',
    imageUrl: record.cover_image?.url || record.images?.[0]?.url || title?.backdrops?.[0]?.url || NO_IMAGE,
    byline: [publisher, dateText].filter(Boolean).join('  •  '),
    score: Number(article?.rating) || Number(rating) || undefined,
    title,
  };
}
