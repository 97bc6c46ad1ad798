import { createRandom } from './random.mjs';

// Long lists need more titles than the handwritten ones, so this module invents some. It inserts places and first
// names into a name pattern for the language and a plot for the genre.

const NAME_PATTERNS = {
  Hindi: [
    '{place} Ki Raat',
    'Mission {place}',
    '{person} Ka Hisaab',
    '{place} Se Chitthi',
    'Ek Tha {person}',
    '{person} Weds {place}',
  ],
  English: [
    'The {place} Affair',
    '{person} & Sons',
    'Nights in {place}',
    'Letters from {place}',
    'The Trial of {person}',
    '{place} After Dark',
  ],
  Tamil: ['{place} Vaasal', '{person} Enum Naan', '{place} Express', 'Vanakkam {place}', '{person}in Kanavu'],
  Telugu: ['{place} Dongalu', '{person} Garu', 'Jai {place}', '{place} Lo Oka Raatri', 'Maa {person}'],
  Malayalam: ['{place} Kadha', '{person}nte Veedu', '{place} Pathrangal', 'Oru {place} Yathra'],
  Kannada: ['{place} Dalli Ondu Dina', 'Namma {person}', '{place} Circle', '{person} Maduve'],
  Bengali: ['{place} Rahasya', '{person} Babur Golpo', '{place} Local', 'Abar {place}'],
  Marathi: ['{place} Wada', '{person} Chi Goshta', 'Ekda {place}', 'Aamhi {place}kar'],
  Punjabi: ['{place} Wale', '{person} Di Gaddi', 'Chal {place}', 'Sardar {person}'],
  Gujarati: ['{place} Na Raja', '{person} Ni Duniya', 'Chalo {place}'],
};
const PLACES =
  `Almora Amravati Bikaner Chanderi Daman Dibrugarh Gokarna Hosur Itarsi Jorhat Karwar Kohima Latur Mahe Mandvi
Nashik Ooty Palakkad Puri Ratlam Satara Shimoga Tezpur Udupi Valsad Warangal Yercaud Ziro`.split(/\s+/);
const FIRST_NAMES =
  `Aditi Balwant Chitra Damini Eshan Farida Gauri Hemant Indu Jugal Kamala Lata Mohini Nayan Padma Rustom Sarla Tara
Usha Vimal`.split(/\s+/);
const PLOTS = {
  Action:
    'One road leads out of {place}, and tonight {person} has to take it with half the underworld behind.',
  Comedy:
    'A wrong delivery, a loud uncle and a cow named Minister turn the quietest week of {place} into its longest.',
  Crime: 'A safe in {place} is found locked, untouched and empty; {person} was the last to dust it.',
  Drama: '{person} returns to {place} for three days and stays for the one thing nobody talks about.',
  Romance: 'They share a bench in {place} every Thursday and have agreed never to ask for names.',
  Thriller: 'At 2:17 every phone in {place} rings once. {person} is the only one who answers.',
  Horror: 'The well of {place} was closed in a dry year. {person} can hear that it is full again.',
  Mystery: '{person} receives a photograph of {place}, taken tomorrow.',
  Family: 'Four generations, one wall to paint and {place} watching from every window.',
  Sports: 'A coach without a whistle and {person} without shoes take {place} to its first final.',
  Historical: 'In the year of two kings, {person} carries a seal from {place} that both of them want.',
  Fantasy: 'Whoever sleeps on the roof of {place} wakes one wish poorer, as {person} finds out.',
};
/** Repeated types are picked more often. */
const CONTENT_TYPES = 'movie movie movie movie movie show show show short_film documentary'.split(' ');

/**
 * Invents titles whose names aren't used yet, and adds their names to `usedNames`.
 * @returns {string[]} lines in the format of titleSeeds.mjs, fewer than `count` if it doesn't find enough unused names
 */
export function inventTitleSeeds(language, count, usedNames) {
  const random = createRandom(`more ${language}`);
  const lines = [];
  for (let attempts = 0; lines.length < count && attempts < count * 20; attempts += 1) {
    const [place, firstName] = [random.pick(PLACES), random.pick(FIRST_NAMES)];
    const fillIn = (text) => text.replaceAll('{place}', place).replaceAll('{person}', firstName);
    const titleName = fillIn(random.pick(NAME_PATTERNS[language]));
    if (usedNames.has(titleName)) continue;
    usedNames.add(titleName);
    const contentType = random.pick(CONTENT_TYPES);
    const genres = random.sample(Object.keys(PLOTS), 2);
    const genreList = contentType === 'documentary' ? 'Documentary' : genres.join(', ');
    lines.push(`${titleName} | ${contentType} | ${genreList} | ${fillIn(PLOTS[genres[0]])}`);
  }
  return lines;
}
