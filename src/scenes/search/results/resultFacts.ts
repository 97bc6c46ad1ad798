import dayjs from 'dayjs';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { getFirstServiceName } from '@/utils/title/watchOptions';

// Unlike in the "MMM" format of dayjs, June and July aren't abbreviated.
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'June', 'July', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
const STORY_TYPES = ['news', 'listicle', 'review', 'interview', 'quiz', 'podcast'];
const TYPES_WITH_DATE = ['news', 'listicle', 'review', 'interview'];
const TYPES_WITH_YEAR = ['movie', 'show', 'sport'];

/** Some servers send plural types, such as "reviews". */
const getSingularType = ({ content_type = '' }: SearchResultItem) =>
  content_type.replace(/^(listicle|review|interview)s$/, '$1');

/** Stories have wide images. All other results have upright ones. */
export const isStory = (item: SearchResultItem): boolean => STORY_TYPES.includes(getSingularType(item));

const formatType = (type: string) =>
  type.replace(/[_-]/g, ' ').replace(/(^| )\w/g, (letter) => letter.toUpperCase());

function formatDate(publishedOn?: string): string {
  const date = dayjs(publishedOn);
  return publishedOn && date.isValid() ? `${MONTHS[date.month()]} ${date.date()} ${date.year()}` : '';
}

function getFacts(item: SearchResultItem, serviceName = ''): string[] {
  const type = getSingularType(item);
  if (!type) return [];
  return [
    formatType(type),
    item.primary_language?.name || item.language,
    type === 'sport' && item.format,
    serviceName,
    TYPES_WITH_YEAR.includes(type) && item.release_year && String(item.release_year),
    TYPES_WITH_DATE.includes(type) && formatDate(item.published_on),
  ].filter((fact): fact is string => !!fact);
}

export const getCardFacts = (item: SearchResultItem): string[] => getFacts(item);

/** Unlike cards, rows have room for the streaming service. */
export const getRowFacts = (item: SearchResultItem): string[] => getFacts(item, getFirstServiceName(item));

/** Returns the cast of a movie, and "" for all other results. */
export const formatMovieCast = (item: SearchResultItem): string =>
  getSingularType(item) === 'movie'
    ? (item.casts ?? []).flatMap(({ cast }) => cast?.name ?? []).join(', ')
    : '';
