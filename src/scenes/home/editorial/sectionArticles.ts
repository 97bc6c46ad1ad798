import { corvidApi } from '@/api/corvidApi';
import { HOME_SCREEN_SECTIONS } from '@/constants/homeWidgets';
import { actionDispatch } from '@/context-store/contextStore';
import { getContentLanguageParam } from '@/context-store/contentLanguages';
import type { Article } from '@/context-store/types';
import { platformName } from '@/platform/platformName';
import { getListiclesNews, getNews } from '@/utils/articles';
import { getLatestResponse } from '@/utils/getLatestResponse';
import { getRankedRecords } from '@/utils/getRankedRecords';

const { NEWS, QUIZ, PODCAST, INTERVIEWS, LISTICLES } = HOME_SCREEN_SECTIONS;

/** For each section, the key of its articles in the store's `home`, and the section's name in action types. */
const SECTIONS = {
  [NEWS]: { storeKey: 'news', actionName: 'NEWS' },
  [QUIZ]: { storeKey: 'quiz', actionName: 'QUIZ' },
  [PODCAST]: { storeKey: 'podcast', actionName: 'PODCAST' },
  [INTERVIEWS]: { storeKey: 'interviews', actionName: 'INTERVIEWS' },
  [LISTICLES]: { storeKey: 'listicles', actionName: 'LISTICLES_NEWS' },
} as const;
type EditorialSection = keyof typeof SECTIONS;

const isEditorialSection = (section: string): section is EditorialSection => Object.hasOwn(SECTIONS, section);

/** Returns the key of a section's articles in the store's `home`, or undefined for an unknown section. */
export const getArticlesStoreKey = (section: string) =>
  isEditorialSection(section) ? SECTIONS[section].storeKey : undefined;

/** Loads a section's articles, or the news if the section is unknown. Returns whether the server responded. */
export async function loadArticles(widgetSection: string, isLanguageSpecific: boolean): Promise<boolean> {
  const section = isEditorialSection(widgetSection) ? widgetSection : NEWS;
  const { actionName } = SECTIONS[section];
  const request = corvidApi.getSectionData({
    page: 1,
    limit: 5,
    module_name: 'Home',
    platform: platformName(),
    section,
    language: getContentLanguageParam(isLanguageSpecific),
  });
  const { data: response } = await getLatestResponse(actionName, request);
  if (!response?.data) return false;
  const data =
    section === LISTICLES
      ? getListiclesNews(getRankedRecords(response.data, 'listicle'))
      : getNews(getRankedRecords(response.data, 'news'));
  actionDispatch(`FETCH_${actionName}_FOR_HOME_SUCCESS`, { data: data as Article[] });
  return true;
}
