import dayjs from 'dayjs';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { getFirstServiceName } from '@/utils/title/showings';

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'June', 'July', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
const STORY_TYPES = ['news', 'listicle', 'review', 'interview', 'quiz', 'podcast'];
const TYPES_WITH_DATE = ['news', 'listicle', 'review', 'interview'];
const TYPES_WITH_YEAR = ['movie', 'show', 'sport'];

/** Some servers use the plural. */
const kindOf = ({ content_type = '' }: SearchResultItem) =>
  content_type.replace(/^(listicle|review|interview)s$/, '$1');

/** Stories have wide pictures, everything else has posters. */
export const isStory = (item: SearchResultItem): boolean => STORY_TYPES.includes(kindOf(item));

const capitalizeWords = (kind: string) =>
  kind.replace(/[_-]/g, ' ').replace(/(^| )\w/g, (letter) => letter.toUpperCase());

function formatDay(published?: string): string {
  const day = dayjs(published);
  return published && day.isValid() ? `${MONTHS[day.month()]} ${day.date()} ${day.year()}` : '';
}

function facts(item: SearchResultItem, service = ''): string[] {
  const kind = kindOf(item);
  if (!kind) return [];
  return [
    capitalizeWords(kind),
    item.primary_language?.name || item.language,
    kind === 'sport' && item.format,
    service,
    TYPES_WITH_YEAR.includes(kind) && item.release_year && String(item.release_year),
    TYPES_WITH_DATE.includes(kind) && formatDay(item.published_on),
  ].filter((fact): fact is string => !!fact);
}

/** Returns the facts for the caption of a poster. */
export const cardFacts = (item: SearchResultItem): string[] => facts(item);

/** Rows of results also have room for the streaming service. */
export const rowFacts = (item: SearchResultItem): string[] => facts(item, getFirstServiceName(item));

export const castNames = (item: SearchResultItem): string =>
  kindOf(item) === 'movie' ? (item.casts ?? []).flatMap(({ cast }) => cast?.name ?? []).join(', ') : '';
