import type { PersonDetailRecord } from '@/constants/records';
import { newEntries } from './titleIdentity';

/**
 * The titles a person has worked on, and those they are known for. Films come before series. Duplicates are removed,
 * since a film may be listed once for writing and once for acting.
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
