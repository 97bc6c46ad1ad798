import { idFor, slug } from './random.mjs';

// Each with the abbreviation on its picker tile, in letters that every computer can display.
export const languages = Object.entries({
  Hindi: 'Hi',
  English: 'En',
  Tamil: 'Ta',
  Telugu: 'Te',
  Malayalam: 'Ml',
  Kannada: 'Kn',
  Bengali: 'Bn',
  Marathi: 'Mr',
  Punjabi: 'Pa',
  Gujarati: 'Gu',
}).map(([language, icon]) => ({
  _id: idFor('language', language),
  strimzo_id: idFor('language-strimzo', language),
  language,
  icon,
}));

export const genres = [
  'Action',
  'Adventure',
  'Animation',
  'Biography',
  'Comedy',
  'Crime',
  'Documentary',
  'Drama',
  'Family',
  'Fantasy',
  'Historical',
  'Horror',
  'Musical',
  'Mystery',
  'Romance',
  'Sci-Fi',
  'Sports',
  'Thriller',
].map((name) => ({ _id: idFor('genre', name), name, icon_url: `/images/genres/${slug(name)}.png` }));

export const genreNamed = (name) => genres.find((genre) => genre.name === name);

/** Splits a comma-separated query parameter. Its entries are names or IDs, depending on the screen. */
export const listed = (text) =>
  (text ?? '')
    .split(',')
    .map((entry) => entry.trim().toLowerCase())
    .filter(Boolean);
