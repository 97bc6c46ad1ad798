import type { TitleRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';

const NO_TITLES: TitleRecord[] = [];

/** The titles of a row, be it from the last start. They stay until newer ones have come. */
export const useSectionTitles = (key: string): TitleRecord[] =>
  useContextStore(({ home }) => home.widgets.sections[key]?.data as TitleRecord[] | undefined) ?? NO_TITLES;
