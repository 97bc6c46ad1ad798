import type { PersonPageParams } from '@/constants/pageParams';
import type { PersonDetailRecord, TitleRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { joinWithSlashes } from '@/utils/text';
import { getTitleId } from '@/utils/title/titleFacts';
import { isSameTitleByEitherId } from '@/utils/title/titleIdentity';

/** Returns a key such as "zoya-pinto/p1". Cards pass it directly, but links pass the URL of the person's web page. */
export function getPersonKey({ seoUrl = '', seoUrl1 = '', seoUrl2 = '' }: Partial<PersonPageParams>): string {
  const webPageRoot = `${config.WEB_SITE_ROOT}people/`;
  return seoUrl.replace(webPageRoot, '') || `${seoUrl1}/${seoUrl2}`;
}

const isCrew = ({ content_type }: PersonDetailRecord) => content_type === 'crew';

export const createPersonAnalyticsRecord = (person: PersonDetailRecord) => ({
  _id: person._id,
  id: getTitleId(person),
  name: person.name,
  role: person.profession?.[0] ?? '',
  gender: person.gender ?? '',
  contentType: person.content_type,
});

export function getPersonScreenView(
  person: PersonDetailRecord,
  { source, sourceWidget, keywordSearched }: Partial<PersonPageParams>,
): [name: string, screenClass: string] {
  const page = isCrew(person) ? '/crewdetails' : '/actordetails';
  return [
    joinWithSlashes(page, person.name, isCrew(person) ? person.profession?.[0] : person.gender),
    joinWithSlashes(page, '', getTitleId(person), source, sourceWidget, keywordSearched),
  ];
}

export const getPersonErrorKey = (type?: string) =>
  type === 'crew' ? 'crewdetailserror' : 'actordetailserror';

/** Sets `addedToWatchList` on the titles that are on the watchlist. Only marks the first of several duplicates. */
export function markTitlesOnWatchlist(
  titles: readonly TitleRecord[],
  watchlist: readonly TitleRecord[],
): void {
  watchlist.forEach((saved) => {
    const title = titles.find((candidate) => isSameTitleByEitherId(candidate, saved));
    if (title) title.addedToWatchList = true;
  });
}
