import { articles, listicles, reviews } from '../catalogue/editorial.mjs';
import { people, personCard } from '../catalogue/people.mjs';
import { sportItems } from '../catalogue/sports.mjs';
import { isInPlans, isSeries, titles } from '../catalogue/titles.mjs';
import { listed } from '../catalogue/vocabulary.mjs';
import { isPublishedBy } from './editorial.mjs';
import { page } from './paging.mjs';

// Search results have fewer fields than a title's own page. Add new ones here if results should show them.
const FIELDS = [
  ...['_id', 'id', 'strimzo_id', 'name', 'content_type', 'seo_url', 'posters', 'primary_language'],
  ...['strimzo_rating', 'release_year', 'videos_trailers', 'where_to_watch', 'format', 'sports_category'],
];
const titleRow = (title) => ({
  ...Object.fromEntries(FIELDS.map((field) => [field, title[field]])),
  images: title.posters[0],
  language: title.primary_language.name,
  genres: title.genres.map((genre) => genre.name),
  casts: title.casts?.map(({ cast }) => ({ cast: { name: cast.name } })),
});
const personRow = (person) => ({
  ...personCard(person),
  id: person.id,
  content_type: person.craft ? 'crew' : 'cast',
  images: personCard(person).headshot,
  language: person.language,
});
/** The newsroom calls its reviews "critics". */
const storyKind = ({ content_type }) => (content_type === 'critics' ? 'review' : content_type);
const storyRow = (story) => ({
  ...story,
  content_type: storyKind(story),
  id: story._id,
  name: story.name ?? story.headline,
  images: story.cover_image?.url ?? story.images[0].url,
});

const wordsOf = (text) => text.toLowerCase().match(/[^\s_-]+/g) ?? [];

const KINDS = { movie: 'movie film', show: 'web series TV show', sport: 'sport match' };
/** Returns the keywords of titles and sports, for searches such as "kannada comedy" or "cricket match". */
function subjectsOf({ content_type, format, genres, primary_language }, type) {
  if (!KINDS[type]) return [];
  const genreNames = genres.map((genre) => genre.name);
  return wordsOf([KINDS[type], content_type, format, primary_language.name, ...genreNames].join(' '));
}

const INDEX = [
  ...titles.map((title) => [title.name, titleRow, title, isSeries(title) ? 'show' : 'movie']),
  ...sportItems.map((item) => [item.name, titleRow, item, 'sport']),
  ...people.map((person) => [person.name, personRow, person, person.craft ? 'crew' : 'cast']),
  ...[...articles, ...listicles, ...reviews].map((story) => [
    story.headline ?? story.name,
    storyRow,
    story,
    storyKind(story),
  ]),
].map(([name, row, record, type]) => ({
  text: name.toLowerCase(),
  subjects: subjectsOf(record, type),
  row,
  record,
  type,
}));

const STORIES = ['news', 'interviews', 'listicles', 'review', 'quiz', 'podcast'];
const isOfType = (wanted, { type }) =>
  !wanted || wanted === 'all' || type.startsWith(wanted) || (wanted === 'story' && STORIES.includes(type));

/** Only stories have a publisher. */
const isFrom = (source, { record, type }) =>
  !source || source === 'all' || !STORIES.includes(type) || isPublishedBy(source, record);

/** Matches partial words, as results appear while the user types, and plurals: "thrillers" finds "thriller". */
const isAbout = (words, { subjects }) => {
  const asked = wordsOf(words).map((word) => word.replace(/(?<=...)(ies|es|s)$/, ''));
  return asked.length > 0 && asked.every((word) => subjects.some((subject) => subject.startsWith(word)));
};

/**
 * Names that start with the query come first, then names that contain it, then titles about it, starting with those in
 * our plans. Within each group, the user's languages come first.
 */
function search({ query, state }) {
  const words = (query.query ?? '').trim().toLowerCase();
  const languages = listed(query.language);
  const speaks = ({ record }) => {
    const language = record.primary_language?.name ?? record.language;
    return !languages.length || !language || languages.includes(language.toLowerCase());
  };
  const hits = INDEX.filter(
    (entry) =>
      state.has(entry.record) &&
      (entry.text.includes(words) || isAbout(words, entry)) &&
      isOfType(query.type, entry) &&
      isFrom(query.source, entry),
  );
  const place = ({ text, record }) => {
    if (text.includes(words)) return text.startsWith(words) ? 0 : 1;
    return isInPlans(record) ? 2 : 3;
  };
  const newness = ({ record }) => (query.sort_by === 'recent' && Date.parse(record.published_on)) || 0;
  const ranked = hits.sort((a, b) => newness(b) - newness(a) || place(a) - place(b) || speaks(b) - speaks(a));
  const answer = page('result', ranked, query);
  return { ...answer, result: answer.result.map(({ row, record }) => row(record)) };
}

export const searchRoutes = {
  'GET content/v4/mobile/search/all': search,
  'GET content/v3.1/mobile/search/all': search,
  'GET content/v3/mobile/search/api/v3.1/mobile/search/v1.1/searchlist': search,
  'GET recommend/api/v3.1/mobile/search/v1.1/autocomplete-plain': search,
};
