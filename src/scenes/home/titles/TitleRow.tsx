import { HomeSectionHeader } from '@/components/title/HomeSectionHeader';
import type { TitleRecord } from '@/constants/records';
import { TitleRowList } from './TitleRowList';
import { TitleRowSkeleton } from './TitleRowSkeleton';

type TitleRowProps = {
  title: string;
  section: string;
  /** What events call the row. */
  widgetName?: string;
  titles: TitleRecord[];
  isLoading: boolean;
  seeAll: boolean;
  onSeeAll: () => void;
};

/** A heading over a strip of titles. Without titles it takes no room. */
export function TitleRow({ title, section, widgetName, titles, isLoading, seeAll, onSeeAll }: TitleRowProps) {
  const hasTitles = titles.length > 0;
  return (
    <>
      <HomeSectionHeader
        title={title}
        showHeader={isLoading || hasTitles}
        seeAll={seeAll}
        handleSeeAll={onSeeAll}
      />
      {hasTitles && <TitleRowList data={titles} pageName="Home" section={section} widgetName={widgetName} />}
      {isLoading && !hasTitles && <TitleRowSkeleton section={section} />}
    </>
  );
}
