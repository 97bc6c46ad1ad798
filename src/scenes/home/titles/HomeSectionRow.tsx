import { analyticsTracker } from '@/analytics/analyticsTracker';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import * as smartlook from '@/platform/analytics/smartlook';
import { useAppNavigation } from '@/utils/appNavigation';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';
import { loadSection, getSectionKey } from './sectionTitles';
import { TitleRow } from './TitleRow';
import { useSectionTitles } from './useSectionTitles';

/** The section with new releases. Its "See All" button opens the streaming calendar instead of a grid. */
const CALENDAR_SECTION = 'widget-6';
/** Longer rows get a "See All" button. */
const MAX_TITLES_WITHOUT_SEE_ALL = 5;

export function HomeSectionRow({ title, section, is_language_specific }: HomeWidgetProps) {
  const navigation = useAppNavigation();
  const sectionKey = getSectionKey(section);
  const titles = useSectionTitles(sectionKey);
  const outcome = useWidgetLoad(
    () => loadSection(section, { isLanguageSpecific: is_language_specific }),
    titles.length > 0,
  );

  const openAll = () => {
    smartlook.trackNavigation('HomeScreen', 'exit');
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
      heading={title}
      section={sectionKey}
      widgetName={title}
      titles={titles}
      isLoading={outcome === 'loading'}
      seeAll={section === CALENDAR_SECTION ? titles.length > 0 : titles.length > MAX_TITLES_WITHOUT_SEE_ALL}
      onSeeAll={openAll}
    />
  );
}
