import type { TitleRecord } from '@/constants/records';
import { titleId } from '@/utils/title/titleFacts';

/** Returns the key that identifies a title's row while others come and go. */
export const getTitleKey = (title: TitleRecord): string => title.strimzo_id ?? titleId(title) ?? '';
