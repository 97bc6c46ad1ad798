import { corvidApi } from '@/api/corvidApi';
import { getRowType } from '@/components/title/card/rowTypes';
import { getContentLanguageParam } from '@/context-store/contentLanguages';
import { platformName } from '@/platform/platformName';
import { getQueryPairs, getQueryValue } from '@/utils/urls';
import { getTitlesInServerOrder } from '@/utils/title/titleFacts';
import { toEntryPage } from './toEntryPage';

/** Returns the section and heading in a link such as ".../home-see-all?section=widget-3&title=Trending". */
export function parseSectionLink(link: string) {
  const pairs = getQueryPairs(link);
  return { section: getQueryValue(pairs, 'section'), heading: getQueryValue(pairs, 'title') };
}

export async function fetchSection(
  section: string,
  { isLanguageSpecific, ...paging }: { isLanguageSpecific: boolean; limit: number; page?: number },
) {
  const { data: response } = await corvidApi.getSectionData({
    module_name: 'Home',
    platform: platformName(),
    section,
    ...paging,
    language: getContentLanguageParam(isLanguageSpecific && !getRowType(section).ignoresUserLanguages),
  });
  return toEntryPage(response?.data.rank && getTitlesInServerOrder(response.data), response?.data.nextPage);
}
