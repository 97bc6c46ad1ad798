import * as smartlook from '@/platform/measuring/smartlook';
import { SCREENS } from '@/constants/screens';
import { usePageParams } from '@/utils/appNavigation';
import { getLinkFromEvent } from '@/utils/urls';
import { RowTitleGrid } from './RowTitleGrid';
import { parseSectionLink, fetchSection } from './seeAllRequest';
import { useGridList } from './useGridList';

/** All titles of a Home section, either of a row there or of one that a link names. */
export function SeeAllScreen() {
  const params = usePageParams<'SeeAll'>();
  const { pageName, pageTitle = '', widgetName, is_language_specific = false, event } = params;
  const linked = parseSectionLink(getLinkFromEvent(event));
  const section = params.section || linked.section;
  const { entries, status, tryAgain } = useGridList({
    fetchEntries: async (wish) =>
      section ? fetchSection(section, is_language_specific, wish) : { entries: [] },
    limit: 50,
    reloadKey: `${section}/${is_language_specific}`,
    onAsk: () => smartlook.navigation('SeeAll', 'enter'),
  });
  return (
    <RowTitleGrid
      title={linked.title || (pageName === SCREENS.SIMILAR_TITLES ? 'Similar Titles' : pageTitle)}
      titles={entries}
      status={status}
      tryAgain={tryAgain}
      section={section}
      pageName={pageName}
      widgetName={widgetName}
    />
  );
}
