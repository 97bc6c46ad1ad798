import { idFor, slug } from './random.mjs';

// Each with the sign that its picker tile shows, in letters that every computer has.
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

/** Lists in a query name their members or give their ids, as the calling screen has them. */
export const listed = (text) =>
  (text ?? '')
    .split(',')
    .map((entry) => entry.trim().toLowerCase())
    .filter(Boolean);
