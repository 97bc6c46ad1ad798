import { actors, filmMakers, headshotOf, personCard } from '../catalogue/people.mjs';
import { openServices, providerOption, providerRecord } from '../catalogue/services.mjs';
import { titleCountsOf, totalsOf } from '../catalogue/titles.mjs';
import { genres, languages, listed } from '../catalogue/vocabulary.mjs';
import { page } from './paging.mjs';

const speaking = (people, query) => {
  const wanted = listed(query.language);
  return people.filter((person) => !wanted.length || wanted.includes(person.language.toLowerCase()));
};

/** Film-makers come in two formats, mixed on the same page. */
const crewRow = (person, index) =>
  index % 3 === 2
    ? { _id: person.id, crew: person.name, crew_url: headshotOf(person) }
    : { _id: person.id, crew: personCard(person) };

const countedLanguages = languages.map((language) => ({
  ...language,
  ...totalsOf((title) => title.primary_language.name === language.language),
}));
const countedGenres = genres.map((genre) => ({
  ...genre,
  ...totalsOf((title) => title.genres.includes(genre)),
}));

export const pickerRoutes = {
  'GET content/v3.1/mobile/language': ({ query }) => page('languages', countedLanguages, query, 20),
  'GET content/v3/mobile/genre': ({ query }) => page('genres', countedGenres, query, 35),
  'GET content/v3.1/mobile/provider': ({ query }) =>
    page('providers', openServices.map(providerOption), query, 15),
  'GET content/v2.1/mobile/provider': ({ query }) =>
    page(
      'providers',
      openServices.map((service) => providerRecord(service, titleCountsOf(service))),
      query,
      15,
    ),
  'GET content/v3.1/mobile/onboard/onboard/casts': ({ query }) =>
    page(
      'onboard',
      speaking(actors, query).map((person) => ({ cast: personCard(person) })),
      query,
      9,
    ),
  'GET content/v3.1/mobile/onboard/onboard/crews': ({ query }) =>
    page('onboard', speaking(filmMakers, query).map(crewRow), query, 9),
};
