import { fetchSportsList } from '@/account/sportsRequest';
import type { SeeAllList } from '@/constants/pageParams';
import { config } from '@/platform/config';
import { fetchRanking, RANKING_PAGE_SIZE, getRankingUrl } from '@/scenes/premium/rankingRequest';
import { getQueryPairs, getQueryValue } from '@/utils/urls';

/** The heading of a sports list determines its endpoint. */
async function fetchSportsPage(list: SeeAllList, page: number) {
  const { section_title, format, strimzoId, tournamentId } = list;
  const paging = { page, limit: RANKING_PAGE_SIZE };
  switch (section_title) {
    case 'Highlights':
      if (!tournamentId?._id) return { result: [], nextPage: 0 };
      return fetchSportsList('sports-highlights', {
        tournament_id: tournamentId._id,
        strimzo_id: strimzoId || undefined,
        ...paging,
      });
    case 'Other Sports Tournaments':
      return fetchSportsList('other', { ...paging, content_type: format });
    default:
      return fetchSportsList('other/sport', { ...paging, content_type: format, strimzoId });
  }
}

export function createPageFetcher(list: SeeAllList) {
  if (list.isSports) return (page: number) => fetchSportsPage(list, page);
  const { extraParams, section_title: title, section, pin_it, template_name, end_point } = list;
  const widget = { ...extraParams, title, section, pin_it, template_name, end_point };
  return (page: number) => fetchRanking(getRankingUrl(widget, { page }));
}

/** Returns the heading of the list that a link opens, and a function that gets the URLs of its pages. */
export function parseListLink(link: string): { title: string; getPageUrl: (page: number) => string } {
  const pairs = getQueryPairs(link);
  // Parameters after `randomId`, such as `utm_source`, don't belong to the list.
  const end = pairs.findIndex((pair) => pair.startsWith('randomId='));
  const listParams = (end < 0 ? pairs : pairs.slice(0, end)).filter((pair) => !pair.startsWith('page='));
  // The ID only keeps caches from returning an old list, so any short number works.
  const randomId = getQueryValue(pairs, 'randomId').slice(0, 4) || 1000;
  return {
    title: getQueryValue(listParams, 'title'),
    getPageUrl: (page) =>
      `${config.APP_API_URL}v2.1/mobile/ranking/?${[...listParams, `page=${page}`, `randomId=${randomId}`].join('&')}`,
  };
}
