import { newsAbout } from '../catalogue/editorial.mjs';
import { people, personRecord } from '../catalogue/people.mjs';
import { lastPart } from '../catalogue/random.mjs';
import { isOut, isSeries, titleRow, titles } from '../catalogue/titles.mjs';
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

function personPage({ query }) {
  const key = lastPart(query.seoUrl);
  const person = people.find((one) => [one.strimzoId, one.id, one.key].includes(key));
  if (!person) return { results: [] };
  const worksOn = (title) =>
    [...title.casts, ...title.crews].some(({ cast, crew }) => (cast ?? crew)._id === person.id);
  const work = titles.filter(worksOn);
  return {
    results: [
      {
        ...personRecord(person),
        photos: Array.from({ length: person.age % 2 ? 7 : 4 }, (_, index) => ({
          _id: `${person.id}-${index}`,
          uniqueId: `${person.id}-${index}`,
          url: `/images/photos/${index + 1}-${person.key}.webp`,
          name: person.name,
          Title: `${person.name} ${OCCASIONS[index]}`,
          Credit: 'Strimzo',
        })),
        movies: work.filter((title) => !isSeries(title)).map(titleRow),
        shows: work.filter(isSeries).map(titleRow),
        popular_for: sortTitles(work, 'rating').slice(0, 4).map(titleRow),
        news: newsAbout(work.find(isOut) ?? titles[0], person),
      },
    ],
  };
}

export const peopleRoutes = {
  'GET content/v3.1/mobile/cast/seo/url/people': personPage,
};
