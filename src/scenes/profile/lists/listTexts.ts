import type { TitleRecord } from '@/constants/records';
import { titleId } from '@/utils/titleFacts';

/** What tells the rows of a list apart while others come and go. */
export const keyOfTitle = (title: TitleRecord): string => title.strimzo_id ?? titleId(title) ?? '';
