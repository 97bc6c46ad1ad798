import { corvidApi } from '@/api/corvidApi';
import { rowSection } from '@/components/title/card/rowSections';
import { homeLanguageParam } from '@/context-store/homeLanguages';
import { platformName } from '@/platform/platformName';
import { queryPairs, valueIn } from '@/utils/webAddress';
import { titlesOf } from '@/utils/title/titleFacts';
import { gridAnswer } from './gridAnswer';

/** Returns the section and title in a link such as ".../home-see-all?section=widget-3&title=Trending". */
export function linkedSection(link: string) {
  const pairs = queryPairs(link);
  return { section: valueIn(pairs, 'section'), title: valueIn(pairs, 'title') };
}

/** Loads the titles and sports items of a Home section. */
export async function loadSection(
  section: string,
  isLanguageSpecific: boolean,
  wish: { limit: number; page?: number },
) {
  const { data: answer } = await corvidApi.getSectionData({
    module_name: 'Home',
    platform: platformName(),
    section,
    ...wish,
    language: homeLanguageParam(isLanguageSpecific && !rowSection(section).isForAllLanguages),
  });
  return gridAnswer(answer?.data.rank && titlesOf(answer.data), answer?.data.nextPage);
}
