import { partners } from '../catalogue/services.mjs';
import { isOfType, isSeries, toTitleEntry, titles } from '../catalogue/titles.mjs';
import { normalizePath } from '../http/router.mjs';
import { paginateRanking } from './paging.mjs';
import { createTitleSlide, markUserServices } from './premium.mjs';

const MAX_SLIDES = 5;

/** The widgets on a partner's page from top to bottom. `isInSection` selects the titles of a section. */
const WIDGETS = [
  {
    title: '',
    section: 'partner_banner',
    content_type: 'mix_search',
    isInSection: (title) => title.strimzo_rating > 7,
  },
  { title: 'Films', section: 'partner_films', isInSection: isOfType('movie') },
  { title: 'Series', section: 'partner_series', isInSection: isSeries },
  { title: 'Short Films', section: 'partner_short_films', isInSection: isOfType('short_film') },
  { title: 'Documentaries', section: 'partner_documentaries', isInSection: isOfType('documentary') },
];

/** Links may add a slash or a page name to the partner's key: "zee5/home". */
function getPartnerTitles(link = '') {
  const [key] = normalizePath(link).split('/');
  const partner = partners.find((candidate) => candidate.key === key);
  return titles.filter((title) => title.where_to_watch.some(({ provider }) => provider._id === partner?.id));
}

function getWidgets({ query }) {
  const partnerTitles = getPartnerTitles(query.menu);
  const active = WIDGETS.filter(({ isInSection }) => partnerTitles.some(isInSection)).map(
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
  const widget = WIDGETS.find(({ section }) => section === query.section);
  const sectionTitles = getPartnerTitles(query.module_name).filter((title) => widget?.isInSection(title));
  const entries = widget?.content_type
    ? sectionTitles.slice(0, MAX_SLIDES).map(createTitleSlide)
    : sectionTitles.map((title) => markUserServices(toTitleEntry(title), state.getUser(headers)));
  return paginateRanking(entries, query, { defaultLimit: 15 });
}

export const partnerPageRoutes = {
  'GET content/v2.1/mobile/widget/providerwidget': getWidgets,
  'GET content/v2.1/mobile/ranking/providerwidgetranking': getRanking,
};
