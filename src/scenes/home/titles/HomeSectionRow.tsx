import { useMemo } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import * as smartlook from '@/platform/measuring/smartlook';
import { useAppNavigation } from '@/utils/appNavigation';
import { isSameTitleByStrimzoId } from '@/utils/title/titleIdentity';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';
import { loadSection, sectionKey } from './sectionTitles';
import { TitleRow } from './TitleRow';
import { useSectionTitles } from './useSectionTitles';

/** The row of new releases continues in the streaming calendar, not in a grid. */
const CALENDAR_SECTION = 'widget-6';

export function HomeSectionRow({ title, section, is_language_specific }: HomeWidgetProps) {
  const navigation = useAppNavigation();
  const key = sectionKey(section);
  const titles = useSectionTitles(key);
  const outcome = useWidgetLoad(() => loadSection(section, is_language_specific), titles.length > 0);

  const openAll = () => {
    smartlook.navigation('HomeScreen', 'exit');
    if (section === CALENDAR_SECTION) return navigation.navigate('New');
    void analyticsTracker.screenView(`/home/${title}`, `/Home/${title}`);
    navigation.push('SeeAll', {
      pageName: 'Home',
      section,
      pageTitle: title,
      widgetName: title,
      is_language_specific,
    });
  };

  return (
    <TitleRow
      title={title}
      section={key}
      widgetName={title}
      titles={useSavedMarks(titles)}
      isLoading={outcome === 'coming'}
      seeAll={titles.length > (section === CALENDAR_SECTION ? 0 : 5)}
      onSeeAll={openAll}
    />
  );
}

/** Marks the titles that were put on the watchlist after the row had come. */
function useSavedMarks(titles: TitleRecord[]): TitleRecord[] {
  const saved = useContextStore((state) => state.watchlist?.data);
  return useMemo(() => {
    saved?.forEach((entry) =>
      titles
        .filter((title) => !title.addedToWatchList && isSameTitleByStrimzoId(title, entry))
        .forEach((title) => Object.assign(title, { addedToWatchList: true })),
    );
    return titles;
  }, [titles, saved]);
}
