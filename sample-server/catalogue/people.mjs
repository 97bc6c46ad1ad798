import { createRandom, createId } from './random.mjs';
import { slugify } from './slugs.mjs';

// First names match the person's gender, and family names their language.
const FEMALE_FIRST_NAMES =
  `Aaravi Meher Tanvika Ishani Nayantika Kavisha Roohani Samaira Devika Zoya Anvita Pallavi Mrinal Oviya
Charulata Jasleen Nandita Revathy Sanvi Tharini Umaiza Vaidehi Yamini Bhoomika`.split(/\s+/);
const MALE_FIRST_NAMES =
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
const CREW_ROLES = ['Director', 'Writer', 'Producer', 'Music', 'Cinematographer'];

function createPerson(language, index, crewRole) {
  const random = createRandom(`${language} ${crewRole ?? 'actor'} ${index}`);
  const isWoman = index % 2 === 0;
  const name = `${random.pick(isWoman ? FEMALE_FIRST_NAMES : MALE_FIRST_NAMES)} ${FAMILY_NAMES[language][index % FAMILY_NAMES[language].length]}`;
  return { name, isWoman, language, crewRole, age: random.integer(22, 67) };
}

const createPeople = (countPerLanguage, getCrewRole) =>
  Object.keys(FAMILY_NAMES).flatMap((language) =>
    Array.from({ length: countPerLanguage }, (_, index) => createPerson(language, index, getCrewRole(index))),
  );

// Drop duplicate names, because IDs are created from names.
const usedNames = new Set();
export const people = [
  ...createPeople(9, () => undefined),
  ...createPeople(6, (index) => CREW_ROLES[index % CREW_ROLES.length]),
]
  .filter(({ name }) => !usedNames.has(name) && usedNames.add(name))
  .map((person) => {
    const id = createId('person', person.name);
    return { ...person, id, strimzoId: createId('person-strimzo', person.name), key: slugify(person.name) };
  });

export const actors = people.filter((person) => !person.crewRole);
export const filmmakers = people.filter((person) => person.crewRole);

export const getHeadshotPath = (person) => `/images/people/${person.key}.webp`;

/** Returns the short form of a person's record, as in titles and pickers. */
export const toShortPersonRecord = (person) => ({
  _id: person.id,
  id: person.id,
  content_type: person.crewRole ? 'crew' : 'cast',
  strimzo_id: person.strimzoId,
  name: person.name,
  headshot: getHeadshotPath(person),
  image_url: getHeadshotPath(person),
  seo_url: `${person.key}/${person.strimzoId}`,
});

export function toPersonRecord(person) {
  const random = createRandom(`life of ${person.name}`);
  const pronoun = person.isWoman ? 'She' : 'He';
  const town = random.pick([
    'Mysuru',
    'Indore',
    'Kochi',
    'Siliguri',
    'Nashik',
    'Madurai',
    'Jalandhar',
    'Guntur',
  ]);
  const profession = person.crewRole
    ? [person.crewRole]
    : random.boolean(0.3)
      ? ['Actor', 'Producer']
      : ['Actor'];
  const summary = `${person.name} works mostly in ${person.language} films and series.`;
  const firstJob = person.crewRole
    ? 'a first job that nobody was credited for'
    : 'a first role with four lines, two of which were cut';
  const reputation = person.crewRole ? 'for long days and short meetings' : 'for quiet roles in loud films';
  return {
    ...toShortPersonRecord(person),
    gender: person.isWoman ? 'Female' : 'Male',
    profession,
    born_on: `${new Date().getFullYear() - person.age}-0${random.integer(1, 9)}-${random.integer(10, 28)}`,
    birth_place: town,
    short_bio: summary,
    full_bio:
      `<p>${summary} ${pronoun} grew up in ${town}, where a school play with a broken curtain decided the rest.</p>` +
      `<p>After years of street theatre came ${firstJob}. ` +
      `${pronoun} still keeps the page. Today ${pronoun.toLowerCase()} is known ${reputation}.</p>`,
  };
}
