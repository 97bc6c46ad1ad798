import type { PersonDetailRecord } from '@/constants/records';
import { newEntries } from './titleIdentity';

/**
 * The titles that a person has worked on, and those that they are known for. Films come before series. Who has written a
 * film and plays in it can have it twice.
 */
export const personTitles = ({ movies = [], shows = [], popular_for = [] }: PersonDetailRecord) => ({
  titles: newEntries([
    ...movies.flatMap(({ movie }) => movie ?? []),
    ...shows.flatMap(({ show }) => show ?? []),
  ]),
  knownFor: newEntries([
    ...popular_for.flatMap(({ movie }) => movie ?? []),
    ...popular_for.flatMap(({ show }) => show ?? []),
  ]),
});
