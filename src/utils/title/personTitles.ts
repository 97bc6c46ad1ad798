import type { PersonDetailRecord } from '@/constants/records';

/** The titles that a person has worked on, and those that they are known for. Films come before series. */
export const personTitles = ({ movies = [], shows = [], popular_for = [] }: PersonDetailRecord) => ({
  titles: [...movies.flatMap(({ movie }) => movie ?? []), ...shows.flatMap(({ show }) => show ?? [])],
  knownFor: [
    ...popular_for.flatMap(({ movie }) => movie ?? []),
    ...popular_for.flatMap(({ show }) => show ?? []),
  ],
});
