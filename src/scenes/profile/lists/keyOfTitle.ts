import type { TitleRecord } from '@/constants/records';
import { titleId } from '@/utils/title/titleFacts';

/** What tells the rows of a list apart while others come and go. */
export const keyOfTitle = (title: TitleRecord): string => title.strimzo_id ?? titleId(title) ?? '';
