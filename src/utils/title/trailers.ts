import type { TitleRecord, TrailerRecord } from '@/constants/records';

const byOrder = (a: TrailerRecord, b: TrailerRecord) =>
  typeof a.order === 'number' && typeof b.order === 'number' ? a.order - b.order : 0;

/** The trailers and videos of a title, in the order in which they are shown and played. */
export const trailersInOrder = (trailers: TitleRecord['videos_trailers']): TrailerRecord[] =>
  [...(trailers ?? [])].sort(byOrder);
