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

/** Keyed by section: the part of the store that holds its articles, and its name in action types. */
const SLOTS = {
  [NEWS]: { slot: 'news', actionName: 'NEWS' },
  [QUIZ]: { slot: 'quiz', actionName: 'QUIZ' },
  [PODCAST]: { slot: 'podcast', actionName: 'PODCAST' },
  [INTERVIEWS]: { slot: 'interviews', actionName: 'INTERVIEWS' },
  [LISTICLES]: { slot: 'listicles', actionName: 'LISTICLES_NEWS' },
} as const;
type EditorialSection = keyof typeof SLOTS;

const isEditorialSection = (section: string): section is EditorialSection => Object.hasOwn(SLOTS, section);

/** Returns the key of a section's articles in the store's `home`, or undefined for an unknown section. */
export const getStoreSlot = (section: string) =>
  isEditorialSection(section) ? SLOTS[section].slot : undefined;

/** Loads the articles of a section, or the news for an unknown one. Returns whether the server responded. */
export async function loadArticles(widgetSection: string, isLanguageSpecific: boolean): Promise<boolean> {
  const section = isEditorialSection(widgetSection) ? widgetSection : NEWS;
  const { actionName } = SLOTS[section];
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
