import type { ArticleParams } from '@/constants/pageParams';
import type { FullArticleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { NO_PICTURE } from '@/utils/pictures';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { UI_TEXT } from '@/theme/uiText';

type ArticleKind = 'article' | 'review' | 'listicle';

/** Reviews also stand in lists whose cards all open the page of news. */
export function articleKind(routeName: string, contentType = ''): ArticleKind {
  if (routeName === 'ListicleDetails') return 'listicle';
  const isReview = /^(Critic)?ReviewDetails$/.test(routeName) || /^reviews?$/.test(contentType);
  return isReview ? 'review' : 'article';
}

export type AlsoReadKind = 'news' | 'interviews' | 'reviews' | 'listicles';

/** Which articles go on below this one. */
export function alsoReadKind(kind: ArticleKind, routeName: string): AlsoReadKind {
  if (kind === 'article') return routeName === 'InterviewDetails' ? 'interviews' : 'news';
  return kind === 'review' ? 'reviews' : 'listicles';
}

/** Links bring the address on our web site, where the key follows the kind of the article. */
export function articleKey(seoUrl = ''): string {
  if (!seoUrl.startsWith(config.WEB_SITE_ROOT)) return seoUrl;
  const path = seoUrl.slice(config.WEB_SITE_ROOT.length).replace(/[?#].*/, '');
  return path.slice(path.indexOf('/') + 1);
}

/** What stands above the text. A card knows it too, so it is there in the first frame. */
export function articleHead(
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
