import { articles, listicles, reviews } from '../catalogue/editorial.mjs';
import { people, toShortPersonRecord } from '../catalogue/people.mjs';
import { sportsRecords } from '../catalogue/sports.mjs';
import { isInPlans, isSeries, titles } from '../catalogue/titles.mjs';
import { parseLowerCaseList } from './parseLowerCaseList.mjs';
import { matchesPublisher } from './editorial.mjs';
import { paginate } from './paging.mjs';

// The fields that search results copy from titles and sports records.
const TITLE_FIELDS = [
  ...['_id', 'id', 'strimzo_id', 'name', 'content_type', 'seo_url', 'posters', 'primary_language'],
  ...['strimzo_rating', 'release_year', 'videos_trailers', 'where_to_watch', 'format', 'sports_category'],
];
const toTitleResult = (title) => ({
  ...Object.fromEntries(TITLE_FIELDS.map((field) => [field, title[field]])),
  images: title.posters[0],
  language: title.primary_language.name,
  genres: title.genres.map((genre) => genre.name),
  casts: title.casts?.map(({ cast }) => ({ cast: { name: cast.name } })),
});
const toPersonResult = (person) => ({
  ...toShortPersonRecord(person),
  id: person.id,
  content_type: person.crewRole ? 'crew' : 'cast',
  images: toShortPersonRecord(person).headshot,
  language: person.language,
});
/** Reviews have the content type "critics", but the search calls them "review". */
const getStoryType = ({ content_type }) => (content_type === 'critics' ? 'review' : content_type);
const toStoryResult = (story) => ({
  ...story,
  content_type: getStoryType(story),
  id: story._id,
  name: story.name ?? story.headline,
  images: story.cover_image?.url ?? story.images[0].url,
});

const splitWords = (text) => text.toLowerCase().match(/[^\s_-]+/g) ?? [];

const TYPE_KEYWORDS = { movie: 'movie film', show: 'web series TV show', sport: 'sport match' };
/** Returns the keywords of titles and sports, for searches such as "kannada comedy" or "cricket match". */
function getKeywords({ content_type, format, genres, primary_language }, type) {
  if (!TYPE_KEYWORDS[type]) return [];
  const genreNames = genres.map((genre) => genre.name);
  return splitWords(
    [TYPE_KEYWORDS[type], content_type, format, primary_language.name, ...genreNames].join(' '),
  );
}

const createEntry = (record, type, createResult) => ({
  lowerCaseName: (record.name ?? record.headline).toLowerCase(),
  keywords: getKeywords(record, type),
  createResult,
  record,
  type,
});
const INDEX = [
  ...titles.map((title) => createEntry(title, isSeries(title) ? 'show' : 'movie', toTitleResult)),
  ...sportsRecords.map((record) => createEntry(record, 'sport', toTitleResult)),
  ...people.map((person) => createEntry(person, person.crewRole ? 'crew' : 'cast', toPersonResult)),
  ...[...articles, ...listicles, ...reviews].map((story) =>
    createEntry(story, getStoryType(story), toStoryResult),
  ),
];

const STORY_TYPES = ['news', 'interviews', 'listicles', 'review', 'quiz', 'podcast'];
const matchesRequestedType = (requestedType, { type }) =>
  !requestedType ||
  requestedType === 'all' ||
  // The app requests some types in the singular, such as "listicle".
  type.startsWith(requestedType) ||
  (requestedType === 'story' && STORY_TYPES.includes(type));

/** Whether a story is from the requested publisher. Other results have none, so they always match. */
const matchesRequestedPublisher = (publisherQuery, { record, type }) =>
  !publisherQuery ||
  publisherQuery === 'all' ||
  !STORY_TYPES.includes(type) ||
  matchesPublisher(publisherQuery, record);

/** Matches the start of keywords, because the app searches while the user types. Ignores plural endings in queries. */
const matchesKeywords = (queryText, { keywords }) => {
  const searchWords = splitWords(queryText).map((word) => word.replace(/(?<=...)(ies|es|s)$/, ''));
  return (
    searchWords.length > 0 &&
    searchWords.every((word) => keywords.some((keyword) => keyword.startsWith(word)))
  );
};

/**
 * Returns the best matches first: names that start with the query, other names that contain it, titles in our plans
 * with matching keywords, and other titles with matching keywords. Within each group, results in the user's languages
 * come first. With `sort_by=recent`, the newest stories come before everything else.
 */
function search({ query, state }) {
  const queryText = (query.query ?? '').trim().toLowerCase();
  const languages = parseLowerCaseList(query.language);
  const isInUserLanguage = ({ record }) => {
    const language = record.primary_language?.name ?? record.language;
    return !languages.length || !language || languages.includes(language.toLowerCase());
  };
  const matchingEntries = INDEX.filter(
    (entry) =>
      state.hasTitle(entry.record) &&
      (entry.lowerCaseName.includes(queryText) || matchesKeywords(queryText, entry)) &&
      matchesRequestedType(query.type, entry) &&
      matchesRequestedPublisher(query.source, entry),
  );
  const getRank = ({ lowerCaseName, record }) => {
    if (lowerCaseName.includes(queryText)) return lowerCaseName.startsWith(queryText) ? 0 : 1;
    return isInPlans(record) ? 2 : 3;
  };
  const getRecency = ({ record }) => (query.sort_by === 'recent' && Date.parse(record.published_on)) || 0;
  const sortedEntries = matchingEntries.sort(
    (a, b) =>
      getRecency(b) - getRecency(a) || getRank(a) - getRank(b) || isInUserLanguage(b) - isInUserLanguage(a),
  );
  const response = paginate('result', sortedEntries, query);
  return {
    ...response,
    result: response.result.map(({ createResult, record }) => createResult(record)),
  };
}

export const searchRoutes = {
  'GET content/v4/mobile/search/all': search,
  'GET content/v3.1/mobile/search/all': search,
  'GET content/v3/mobile/search/api/v3.1/mobile/search/v1.1/searchlist': search,
  'GET recommend/api/v3.1/mobile/search/v1.1/autocomplete-plain': search,
};
