import { useDeferredValue } from 'react';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import type { TitleRecord } from '@/constants/records';
import { useVisibleTitles } from '@/context-store/useTitleFlags';
import { TitleRowList } from './TitleRowList';
import { TitleRowSkeleton } from './TitleRowSkeleton';

type TitleRowProps = {
  heading: string;
  section: string;
  /** The row's name in analytics events, if any. */
  widgetName?: string;
  titles: TitleRecord[];
  isLoading: boolean;
  seeAll: boolean;
  onSeeAll: () => void;
};

/** A heading over a strip of titles, or over a placeholder while they load. An empty row takes up no space. */
export function TitleRow({
  heading,
  section,
  widgetName,
  titles,
  isLoading,
  seeAll,
  onSeeAll,
}: TitleRowProps) {
  const visibleTitles = useVisibleTitles(titles);
  // Several rows often arrive at the same time. Rendering them all immediately would block scrolling.
  const deferredTitles = useDeferredValue(visibleTitles);
  const hasTitles = deferredTitles.length > 0;
  const willHaveTitles = isLoading || visibleTitles.length > 0;
  return (
    <>
      {(willHaveTitles || hasTitles) && (
        <HomeSectionHeader title={heading} seeAll={seeAll} handleSeeAll={onSeeAll} />
      )}
      {hasTitles && <TitleRowList data={deferredTitles} section={section} widgetName={widgetName} />}
      {willHaveTitles && !hasTitles && <TitleRowSkeleton section={section} />}
    </>
  );
}
