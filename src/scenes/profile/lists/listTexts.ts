import type { TitleRecord } from '@/constants/records';
import { titleId } from '@/utils/titleFacts';

/** "1 Title", "12 Titles", and nothing of an empty list. */
export const countText = (count: number): string =>
  count ? `${count} ${count === 1 ? 'Title' : 'Titles'}` : '';

/** What tells the rows of a list apart while others come and go. */
export const keyOfTitle = (title: TitleRecord): string => title.strimzo_id ?? titleId(title) ?? '';
