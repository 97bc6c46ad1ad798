import { actors, filmmakers, getHeadshotPath, toShortPersonRecord } from '../catalogue/people.mjs';
import { availableServices, toProviderOption, toProviderRecord } from '../catalogue/services.mjs';
import { countServiceTitlesByType, countTitlesByType } from '../catalogue/titles.mjs';
import { genres, languages } from '../catalogue/languagesAndGenres.mjs';
import { parseLowerCaseList } from './parseLowerCaseList.mjs';
import { paginate } from './paging.mjs';

const filterByLanguage = (people, query) => {
  const selectedLanguages = parseLowerCaseList(query.language);
  return people.filter(
    (person) => !selectedLanguages.length || selectedLanguages.includes(person.language.toLowerCase()),
  );
};

/** As on the real server, records of filmmakers come in two formats, which are mixed on the same page. */
const toCrewEntry = (person, index) =>
  index % 3 === 2
    ? { _id: person.id, crew: person.name, crew_url: getHeadshotPath(person) }
    : { _id: person.id, crew: toShortPersonRecord(person) };

const languagesWithCounts = languages.map((language) => ({
  ...language,
  ...countTitlesByType((title) => title.primary_language.name === language.language),
}));
const genresWithCounts = genres.map((genre) => ({
  ...genre,
  ...countTitlesByType((title) => title.genres.includes(genre)),
}));

export const pickerRoutes = {
  'GET content/v3.1/mobile/language': ({ query }) =>
    paginate('languages', languagesWithCounts, query, { defaultLimit: 20 }),
  'GET content/v3/mobile/genre': ({ query }) =>
    paginate('genres', genresWithCounts, query, { defaultLimit: 35 }),
  'GET content/v3.1/mobile/provider': ({ query }) =>
    paginate('providers', availableServices.map(toProviderOption), query, { defaultLimit: 15 }),
  'GET content/v2.1/mobile/provider': ({ query }) =>
    paginate(
      'providers',
      availableServices.map((service) => toProviderRecord(service, countServiceTitlesByType(service))),
      query,
      { defaultLimit: 15 },
    ),
  'GET content/v3.1/mobile/onboard/onboard/casts': ({ query }) =>
    paginate(
      'onboard',
      filterByLanguage(actors, query).map((person) => ({ cast: toShortPersonRecord(person) })),
      query,
      { defaultLimit: 9 },
    ),
  'GET content/v3.1/mobile/onboard/onboard/crews': ({ query }) =>
    paginate('onboard', filterByLanguage(filmmakers, query).map(toCrewEntry), query, { defaultLimit: 9 }),
};
