import type { TitleRecord } from '@/constants/records';
import { getTitleId } from '@/utils/title/titleFacts';

/** Returns a key for a title's row. It stays the same when the list changes. */
export const getTitleKey = (title: TitleRecord): string => title.strimzo_id ?? getTitleId(title) ?? '';
