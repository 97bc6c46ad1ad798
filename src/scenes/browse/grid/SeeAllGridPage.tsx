import { useCallback } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { RowTitleCard } from '@/components/title/card/RowTitleCard';
import type { TitleRecord } from '@/constants/records';
import { PosterGridPage } from './PosterGridPage';
import type { GridPageProps } from './GridPage';

type SeeAllGridPageProps = Pick<GridPageProps<TitleRecord>, 'title' | 'status' | 'tryAgain'> & {
  titles: readonly TitleRecord[];
  section?: string;
  widgetName?: string;
  pageName?: string;
};

/** Also called for removals. `addedToWatchList` is still the value from before the tap. */
function reportWatchlistAddition({ addedToWatchList }: TitleRecord): void {
  if (!addedToWatchList) analyticsTracker.trackAppsFlyerEvents('added_to_watchlist');
}

/** The full list of titles in a Home row, on the same cards as in the row. */
export function SeeAllGridPage({ titles, section, widgetName, pageName, ...pageProps }: SeeAllGridPageProps) {
  const renderTitle = useCallback(
    (title: TitleRecord, style: object) => (
      <RowTitleCard
        item={title}
        allData={titles as TitleRecord[]}
        section={section}
        pageName={pageName}
        widgetName={widgetName}
        fromSeeAll
        style={style}
        handleAddToWatch={reportWatchlistAddition}
      />
    ),
    [titles, section, pageName, widgetName],
  );
  return <PosterGridPage {...pageProps} entries={titles} section={section} renderTitle={renderTitle} />;
}
