import { getNewsAbout } from '../catalogue/editorial.mjs';
import { people, toPersonRecord } from '../catalogue/people.mjs';
import { getLastSegment } from '../catalogue/slugs.mjs';
import { isReleased, isSeries, toTitleEntry, titles } from '../catalogue/titles.mjs';
import { sortTitles } from './filterTitles.mjs';

const OCCASIONS = [
  'at a premiere',
  'between two takes',
  'on the first day of shooting',
  'waiting for the rain',
  'at home',
  'before the interview',
  'on the way to the station',
];

function getPersonDetails({ query }) {
  const key = getLastSegment(query.seoUrl);
  const person = people.find((candidate) => [candidate.strimzoId, candidate.id, candidate.key].includes(key));
  if (!person) return { results: [] };
  const involvesPerson = (title) =>
    [...title.casts, ...title.crews].some(({ cast, crew }) => (cast ?? crew)._id === person.id);
  const filmography = titles.filter(involvesPerson);
  return {
    results: [
      {
        ...toPersonRecord(person),
        // Only some people have enough photos for "See All".
        photos: Array.from({ length: person.age % 2 ? 7 : 4 }, (_, index) => ({
          _id: `${person.id}-${index}`,
          uniqueId: `${person.id}-${index}`,
          url: `/images/photos/${index + 1}-${person.key}.webp`,
          name: person.name,
          Title: `${person.name} ${OCCASIONS[index]}`,
          Credit: 'Strimzo',
        })),
        movies: filmography.filter((title) => !isSeries(title)).map(toTitleEntry),
        shows: filmography.filter(isSeries).map(toTitleEntry),
        popular_for: sortTitles(filmography, 'rating').slice(0, 4).map(toTitleEntry),
        news: getNewsAbout(filmography.find(isReleased) ?? titles[0], person),
      },
    ],
  };
}

export const peopleRoutes = {
  'GET content/v3.1/mobile/cast/seo/url/people': getPersonDetails,
};
