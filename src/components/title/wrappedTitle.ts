import type { TitleRecord } from '@/constants/records';

/** A title as it is, or as the store of its page wraps it. */
export type WrappedTitle = TitleRecord | { data?: TitleRecord };

export const unwrapTitle = (title: WrappedTitle): TitleRecord =>
  ('data' in title && title.data) || (title as TitleRecord);
