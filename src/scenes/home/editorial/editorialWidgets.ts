import { corvidApi } from '@/api/corvidApi';
import { HOME_SCREEN_SECTIONS } from '@/constants/homeWidgets';
import { actionDispatch } from '@/context-store/contextStore';
import { getHomeLanguageParam } from '@/context-store/homeLanguages';
import type { Article } from '@/context-store/types';
import { platformName } from '@/platform/platformName';
import { getListiclesNews, getNews } from '@/utils/articles';
import { getNewestResponse } from '@/utils/getNewestResponse';
import { getRankedRecords } from '@/utils/getRankedRecords';

const { NEWS, QUIZ, PODCAST, INTERVIEWS, LISTICLES } = HOME_SCREEN_SECTIONS;

/** Keyed by section: the store's slot for its articles, and its name in the store's events. */
const SLOTS = {
  [NEWS]: { slot: 'news', events: 'NEWS' },
  [QUIZ]: { slot: 'quiz', events: 'QUIZ' },
  [PODCAST]: { slot: 'podcast', events: 'PODCAST' },
  [INTERVIEWS]: { slot: 'interviews', events: 'INTERVIEWS' },
  [LISTICLES]: { slot: 'listicles', events: 'LISTICLES_NEWS' },
} as const;
type EditorialSection = keyof typeof SLOTS;

const isEditorial = (section: string): section is EditorialSection => Object.hasOwn(SLOTS, section);

/** Returns the store's slot for a section, or undefined if the section is unknown. */
export const slotOf = (section: string) => (isEditorial(section) ? SLOTS[section].slot : undefined);

/** Loads the articles of a section. Returns whether the server answered. */
export async function loadArticles(widgetSection: string, isLanguageSpecific: boolean): Promise<boolean> {
  const section = isEditorial(widgetSection) ? widgetSection : NEWS;
  const { events } = SLOTS[section];
  const request = corvidApi.getSectionData({
    page: 1,
    limit: 5,
    module_name: 'Home',
    platform: platformName(),
    section,
    language: getHomeLanguageParam(isLanguageSpecific),
  });
  const { data: answer } = await getNewestResponse(events, request);
  if (!answer?.data) return false;
  const data =
    section === LISTICLES
      ? getListiclesNews(getRankedRecords(answer.data, 'listicle'))
      : getNews(getRankedRecords(answer.data, 'news'));
  actionDispatch(`FETCH_${events}_FOR_HOME_SUCCESS`, { data: data as Article[] });
  return true;
}
