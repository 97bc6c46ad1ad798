import type { TitleRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';

const NO_TITLES: TitleRecord[] = [];

/** Returns the titles of a row. Those saved on the device are shown until new ones arrive. */
export const useSectionTitles = (sectionKey: string): TitleRecord[] =>
  useContextStore(({ home }) => home.widgets.sections[sectionKey]?.data as TitleRecord[] | undefined) ??
  NO_TITLES;
