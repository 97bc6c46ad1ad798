import type { TitleRecord, TrailerVideoRecord } from '@/constants/records';

const compareOrder = (a: TrailerVideoRecord, b: TrailerVideoRecord) =>
  typeof a.order === 'number' && typeof b.order === 'number' ? a.order - b.order : 0;

/** The trailers and videos of a title, in the order in which they are shown and played. */
export const sortTrailers = (trailers: TitleRecord['videos_trailers']): TrailerVideoRecord[] =>
  [...(trailers ?? [])].sort(compareOrder);
