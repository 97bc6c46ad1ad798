import { partners } from '../catalogue/services.mjs';
import { isOfType, isSeries, toTitleEntry, titles } from '../catalogue/titles.mjs';
import { normalizePath } from '../http/router.mjs';
import { paginateRanking } from './paging.mjs';
import { createTitleSlide, markUserServices } from './premium.mjs';

const MAX_SLIDES = 5;

/** The rows of a partner's page. `isInRow` filters their titles. */
const ROWS = [
  {
    title: '',
    section: 'partner_banner',
    content_type: 'mix_search',
    isInRow: (title) => title.strimzo_rating > 7,
  },
  { title: 'Films', section: 'partner_films', isInRow: isOfType('movie') },
  { title: 'Series', section: 'partner_series', isInRow: isSeries },
  { title: 'Short Films', section: 'partner_short_films', isInRow: isOfType('short_film') },
  { title: 'Documentaries', section: 'partner_documentaries', isInRow: isOfType('documentary') },
];

/** Links may add a slash or a page name to the partner's key: "zee5/home". */
function getPartnerTitles(link = '') {
  const [key] = normalizePath(link).split('/');
  const partner = partners.find((candidate) => candidate.key === key);
  return titles.filter((title) => title.where_to_watch.some(({ provider }) => provider._id === partner?.id));
}

function getWidgets({ query }) {
  const partnerTitles = getPartnerTitles(query.menu);
  const active = ROWS.filter(({ isInRow }) => partnerTitles.some(isInRow)).map(
    ({ title, section, content_type = '' }) => ({
      title,
      section,
      content_type,
      template_name: 'movies_widget',
    }),
  );
  return { result: [{ active }] };
}

/** In the banner, each entry has a `content_type` next to its title. In other sections, the app expects none. */
function getRanking({ query, headers, state }) {
  const row = ROWS.find(({ section }) => section === query.section);
  const rowTitles = getPartnerTitles(query.module_name).filter((title) => row?.isInRow(title));
  const entries = row?.content_type
    ? rowTitles.slice(0, MAX_SLIDES).map(createTitleSlide)
    : rowTitles.map((title) => markUserServices(toTitleEntry(title), state.getUser(headers)));
  return paginateRanking(entries, query, 15);
}

export const partnerPageRoutes = {
  'GET content/v2.1/mobile/widget/providerwidget': getWidgets,
  'GET content/v2.1/mobile/ranking/providerwidgetranking': getRanking,
};
