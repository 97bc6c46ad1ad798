import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { homeLanguageParam } from '@/context-store/homeLanguages';
import { platformName } from '@/platform/platformName';
import { titlesOf } from '@/utils/title/titleFacts';

/** What a link to a list says of it, as it is written there. */
function writtenIn(link: string, name: string): string {
  const pairs = link.split('#')[0].split('?').slice(1).join('?').split('&');
  return pairs.find((pair) => pair.startsWith(`${name}=`))?.slice(name.length + 1) ?? '';
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** The list that a link such as ".../home-see-all?section=widget-3&title=Trending" names. */
export const linkedSection = (link: string) => ({
  section: decoded(writtenIn(link, 'section')),
  title: writtenIn(link, 'title'),
});

/** These have the same content for everybody. */
const SECTIONS_WITHOUT_LANGUAGE = ['widget_short_films', 'widget_xXX', 'widget_free_shows'];

/** All titles and sports items of a section of Home. */
export async function loadSection(
  section: string,
  isLanguageSpecific: boolean,
  limit: number,
): Promise<TitleRecord[] | undefined> {
  const { data: answer } = await corvidApi.getSectionData({
    module_name: 'Home',
    platform: platformName(),
    section,
    limit,
    language: homeLanguageParam(isLanguageSpecific && !SECTIONS_WITHOUT_LANGUAGE.includes(section)),
  });
  return answer?.data.rank && titlesOf(answer.data);
}
