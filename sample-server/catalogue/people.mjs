import { chanceFor, idFor, slug } from './random.mjs';

// First names are grouped by how the portrait is drawn, and family names by language.
const WOMEN =
  `Aaravi Meher Tanvika Ishani Nayantika Kavisha Roohani Samaira Devika Zoya Anvita Pallavi Mrinal Oviya
Charulata Jasleen Nandita Revathy Sanvi Tharini Umaiza Vaidehi Yamini Bhoomika`.split(/\s+/);
const MEN =
  `Aryaman Kabir Vihaan Devraj Rudransh Neel Faizan Harjot Ilango Jatin Karthikeyan Lakshit Manav Nirbhay
Omkar Pranav Raghunath Samrat Tejas Uday Varun Yuvan Zubin Ekansh`.split(/\s+/);
const FAMILY_NAMES = {
  Hindi: ['Chaturvedi', 'Rastogi', 'Bhadauria', 'Qureshi', 'Tomar', 'Nigam'],
  English: ['Fernandes', 'Whitlock', 'Pinto', 'Marchetti', 'Okonjo', 'Lindqvist'],
  Tamil: ['Arunachalam', 'Selvakumar', 'Thangaraj', 'Elango', 'Natarajan'],
  Telugu: ['Vemulapalli', 'Gottipati', 'Chintalapudi', 'Yerramilli', 'Kondaveeti'],
  Malayalam: ['Puthenpurackal', 'Kizhakkedath', 'Varghese', 'Nambiar', 'Thekkekara'],
  Kannada: ['Hegdekatte', 'Gowdara', 'Shanbhag', 'Belavadi'],
  Bengali: ['Chattoraj', 'Majumdar', 'Lahiri', 'Sanyal'],
  Marathi: ['Kolhatkar', 'Mohite', 'Deshpande', 'Sawarkar'],
  Punjabi: ['Sandhawalia', 'Bajwa', 'Ghuman', 'Dhindsa'],
  Gujarati: ['Jhaveri', 'Vaghela', 'Trivedi'],
};
const CRAFTS = ['Director', 'Writer', 'Producer', 'Music', 'Cinematographer'];

function makePerson(language, index, craft) {
  const chance = chanceFor(`${language} ${craft ?? 'actor'} ${index}`);
  const woman = index % 2 === 0;
  const name = `${chance.pick(woman ? WOMEN : MEN)} ${FAMILY_NAMES[language][index % FAMILY_NAMES[language].length]}`;
  return { name, woman, language, craft, age: chance.whole(22, 67) };
}

const makeAll = (perLanguage, craftOf) =>
  Object.keys(FAMILY_NAMES).flatMap((language) =>
    Array.from({ length: perLanguage }, (_, index) => makePerson(language, index, craftOf(index))),
  );

// People with the same name would share a page, so duplicates are dropped.
const seen = new Set();
const everybody = [...makeAll(9, () => undefined), ...makeAll(6, (index) => CRAFTS[index % CRAFTS.length])]
  .filter(({ name }) => !seen.has(name) && seen.add(name))
  .map((person) => {
    const id = idFor('person', person.name);
    return { ...person, id, strimzoId: idFor('person-strimzo', person.name), key: slug(person.name) };
  });

export const actors = everybody.filter((person) => !person.craft);
export const filmMakers = everybody.filter((person) => person.craft);
export const people = everybody;

export const headshotOf = (person) => `/images/people/${person.key}.webp`;

/** The short record in titles and pickers. */
export const personCard = (person) => ({
  _id: person.id,
  id: person.id,
  content_type: person.craft ? 'crew' : 'cast',
  strimzo_id: person.strimzoId,
  name: person.name,
  headshot: headshotOf(person),
  image_url: headshotOf(person),
  seo_url: `${person.key}/${person.strimzoId}`,
});

export function personRecord(person) {
  const chance = chanceFor(`life of ${person.name}`);
  const they = person.woman ? 'She' : 'He';
  const town = chance.pick([
    'Mysuru',
    'Indore',
    'Kochi',
    'Siliguri',
    'Nashik',
    'Madurai',
    'Jalandhar',
    'Guntur',
  ]);
  const profession = person.craft ? [person.craft] : chance.happens(0.3) ? ['Actor', 'Producer'] : ['Actor'];
  const start = `${person.name} works mostly in ${person.language} films and series.`;
  const first = person.craft
    ? 'a first job that nobody was credited for'
    : 'a first part of four lines, two of which were cut';
  const today = person.craft ? 'for long days and short meetings' : 'for quiet roles in loud films';
  return {
    ...personCard(person),
    gender: person.woman ? 'Female' : 'Male',
    profession,
    born_on: `${new Date().getFullYear() - person.age}-0${chance.whole(1, 9)}-${chance.whole(10, 28)}`,
    birth_place: town,
    short_bio: start,
    full_bio:
      `<p>${start} ${they} grew up in ${town}, where a school play with a broken curtain decided the rest.</p>` +
      `<p>After years of street theatre came ${first}. ` +
      `${they} still keeps the page. Today ${they.toLowerCase()} is known ${today}.</p>`,
  };
}
