import type { ArticleParams } from '@/constants/pageParams';
import type { FullArticleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { NO_PICTURE } from '@/utils/pictures';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { UI_TEXT } from '@/theme/uiText';

type ArticleKind = 'article' | 'review' | 'listicle';

/** Some lists open all their cards on the news page, even reviews. */
export function getArticleKind(routeName: string, contentType = ''): ArticleKind {
  if (routeName === 'ListicleDetails') return 'listicle';
  const isReview = /^(Critic)?ReviewDetails$/.test(routeName) || /^reviews?$/.test(contentType);
  return isReview ? 'review' : 'article';
}

export type AlsoReadKind = 'news' | 'interviews' | 'reviews' | 'listicles';

/** Returns which kind of articles to show below this one. */
export function getAlsoReadKind(kind: ArticleKind, routeName: string): AlsoReadKind {
  if (kind === 'article') return routeName === 'InterviewDetails' ? 'interviews' : 'news';
  return kind === 'review' ? 'reviews' : 'listicles';
}

/** Links contain the article's URL on our website, where the key follows the kind of article. */
export function getArticleKey(seoUrl = ''): string {
  if (!seoUrl.startsWith(config.WEB_SITE_ROOT)) return seoUrl;
  const path = seoUrl.slice(config.WEB_SITE_ROOT.length).replace(/[?#].*/, '');
  return path.slice(path.indexOf('/') + 1);
}

/** Returns what is above the text. Cards pass the same data, so that it shows in the first frame. */
export function getArticleHeader(
  article: FullArticleRecord | undefined,
  { item = {}, rating, movieOrShowData }: ArticleParams,
) {
  const known = article ?? item;
  const title = article?.movies?.[0] ?? article?.shows?.[0] ?? movieOrShowData;
  const day = getFormattedDateToDisplay(known.published_on, 'D MMM YYYY');
  const published = day && `${UI_TEXT.publishedOn} ${day}`;
  const source = known.source?.name ?? item.publisherName;
  return {
    headline: known.title || known.headline || known.name || '',
    picture: known.cover_image?.url || known.images?.[0]?.url || title?.backdrops?.[0]?.url || NO_PICTURE,
    origin: [source, published].filter(Boolean).join('  •  '),
    score: Number(article?.rating) || Number(rating) || undefined,
    title,
  };
}
