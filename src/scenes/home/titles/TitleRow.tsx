import { useDeferredValue } from 'react';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import type { TitleRecord } from '@/constants/records';
import { useVisibleTitles } from '@/context-store/useTitleFlags';
import { TitleRowList } from './TitleRowList';
import { TitleRowSkeleton } from './TitleRowSkeleton';

type TitleRowProps = {
  title: string;
  section: string;
  /** The row's name in events. */
  widgetName?: string;
  titles: TitleRecord[];
  isLoading: boolean;
  seeAll: boolean;
  onSeeAll: () => void;
};

/** A heading over a strip of titles. Without titles, it takes up no space. */
export function TitleRow({ title, section, widgetName, titles, isLoading, seeAll, onSeeAll }: TitleRowProps) {
  const shown = useVisibleTitles(titles);
  // Several rows often arrive at once. Deferred rendering keeps them from blocking the scrolling.
  const drawn = useDeferredValue(shown);
  const hasTitles = drawn.length > 0;
  const isComing = isLoading || shown.length > 0;
  return (
    <>
      {(isComing || hasTitles) && <HomeSectionHeader title={title} seeAll={seeAll} handleSeeAll={onSeeAll} />}
      {hasTitles && <TitleRowList data={drawn} section={section} widgetName={widgetName} />}
      {isComing && !hasTitles && <TitleRowSkeleton section={section} />}
    </>
  );
}
