import type { PersonDetailRecord } from '@/constants/records';
import { removeDuplicates } from './titleIdentity';

/**
 * The titles that a person has worked on, and those that they are best known for. Films come before series. Removes
 * duplicates, because a film may be listed once for writing and once for acting.
 */
export const getPersonTitles = ({ movies = [], shows = [], popular_for = [] }: PersonDetailRecord) => ({
  titles: removeDuplicates([
    ...movies.flatMap(({ movie }) => movie ?? []),
    ...shows.flatMap(({ show }) => show ?? []),
  ]),
  popularFor: removeDuplicates([
    ...popular_for.flatMap(({ movie }) => movie ?? []),
    ...popular_for.flatMap(({ show }) => show ?? []),
  ]),
});
