import dayjs from 'dayjs';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { getFirstServiceName } from '@/utils/title/watchOptions';

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'June', 'July', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
const STORY_TYPES = ['news', 'listicle', 'review', 'interview', 'quiz', 'podcast'];
const TYPES_WITH_DATE = ['news', 'listicle', 'review', 'interview'];
const TYPES_WITH_YEAR = ['movie', 'show', 'sport'];

/** Some servers send plural types, such as "reviews". */
const getKind = ({ content_type = '' }: SearchResultItem) =>
  content_type.replace(/^(listicle|review|interview)s$/, '$1');

/** Stories have wide images. All other results have posters. */
export const isStory = (item: SearchResultItem): boolean => STORY_TYPES.includes(getKind(item));

const capitalizeWords = (kind: string) =>
  kind.replace(/[_-]/g, ' ').replace(/(^| )\w/g, (letter) => letter.toUpperCase());

function formatDate(publishedOn?: string): string {
  const date = dayjs(publishedOn);
  return publishedOn && date.isValid() ? `${MONTHS[date.month()]} ${date.date()} ${date.year()}` : '';
}

function getFacts(item: SearchResultItem, service = ''): string[] {
  const kind = getKind(item);
  if (!kind) return [];
  return [
    capitalizeWords(kind),
    item.primary_language?.name || item.language,
    kind === 'sport' && item.format,
    service,
    TYPES_WITH_YEAR.includes(kind) && item.release_year && String(item.release_year),
    TYPES_WITH_DATE.includes(kind) && formatDate(item.published_on),
  ].filter((fact): fact is string => !!fact);
}

export const getCardFacts = (item: SearchResultItem): string[] => getFacts(item);

/** Unlike posters, rows also have room for the streaming service. */
export const getRowFacts = (item: SearchResultItem): string[] => getFacts(item, getFirstServiceName(item));

export const getCastNames = (item: SearchResultItem): string =>
  getKind(item) === 'movie' ? (item.casts ?? []).flatMap(({ cast }) => cast?.name ?? []).join(', ') : '';
