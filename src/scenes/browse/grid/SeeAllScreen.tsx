import * as smartlook from '@/platform/analytics/smartlook';
import { SCREENS } from '@/constants/screens';
import { usePageParams } from '@/utils/appNavigation';
import { getLinkFromEvent } from '@/utils/urls';
import { SeeAllGridPage } from './SeeAllGridPage';
import { parseSectionLink, fetchSection } from './homeSection';
import { useGridList } from './useGridList';

/** The full list of titles in a Home section. Users open it from the section or with a link. */
export function SeeAllScreen() {
  const params = usePageParams<'SeeAll'>();
  const {
    pageName,
    pageTitle = '',
    widgetName,
    is_language_specific: isLanguageSpecific = false,
    event,
  } = params;
  const linkParams = parseSectionLink(getLinkFromEvent(event));
  const section = params.section || linkParams.section;
  const { entries, status, tryAgain } = useGridList({
    fetchEntries: async (paging) =>
      section ? fetchSection(section, { isLanguageSpecific, ...paging }) : { entries: [] },
    limit: 50,
    reloadKey: `${section}/${isLanguageSpecific}`,
    onRequest: () => smartlook.trackNavigation('SeeAll', 'enter'),
  });
  return (
    <SeeAllGridPage
      title={linkParams.heading || (pageName === SCREENS.SIMILAR_TITLES ? 'Similar Titles' : pageTitle)}
      titles={entries}
      status={status}
      tryAgain={tryAgain}
      section={section}
      pageName={pageName}
      widgetName={widgetName}
    />
  );
}
