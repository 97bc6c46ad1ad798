import { createId } from './random.mjs';
import { slugify } from './slugs.mjs';

// Each language has an abbreviation for its picker tile, in Latin letters, which every computer can display.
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
  _id: createId('language', language),
  strimzo_id: createId('language-strimzo', language),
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
].map((name) => ({ _id: createId('genre', name), name, icon_url: `/images/genres/${slugify(name)}.png` }));

export const findGenre = (name) => genres.find((genre) => genre.name === name);
