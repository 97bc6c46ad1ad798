import { partners } from '../catalogue/services.mjs';
import { isOfKind, isSeries, titleRow, titles } from '../catalogue/titles.mjs';
import { plainPath } from '../http/router.mjs';
import { rankedPage } from './paging.mjs';
import { titleSlide, withOwnPlan } from './premium.mjs';

const SLIDES = 5;

/** The rows of a partner's page, with filters for their titles. */
const ROWS = [
  {
    title: '',
    section: 'partner_banner',
    content_type: 'mix_search',
    shows: (title) => title.strimzo_rating > 7,
  },
  { title: 'Films', section: 'partner_films', shows: isOfKind('movie') },
  { title: 'Series', section: 'partner_series', shows: isSeries },
  { title: 'Short Films', section: 'partner_short_films', shows: isOfKind('short_film') },
  { title: 'Documentaries', section: 'partner_documentaries', shows: isOfKind('documentary') },
];

/** Links may add a slash or a page name to the partner's key: "zee5/home". */
function titlesOf(address = '') {
  const [key] = plainPath(address).split('/');
  const partner = partners.find((one) => one.key === key);
  return titles.filter((title) => title.where_to_watch.some(({ provider }) => provider._id === partner?.id));
}

function widgets({ query }) {
  const own = titlesOf(query.menu);
  const active = ROWS.filter(({ shows }) => own.some(shows)).map(({ title, section, content_type = '' }) => ({
    title,
    section,
    content_type,
    template_name: 'movies_widget',
  }));
  return { result: [{ active }] };
}

/** Slides have a `content_type` next to the record. Card rows must not. */
function ranking({ query, headers, state }) {
  const row = ROWS.find(({ section }) => section === query.section);
  const shown = titlesOf(query.module_name).filter((title) => row?.shows(title));
  const rows = row?.content_type
    ? shown.slice(0, SLIDES).map(titleSlide)
    : shown.map((title) => withOwnPlan(titleRow(title), state.person(headers)));
  return rankedPage(rows, query, 15);
}

export const partnerPageRoutes = {
  'GET content/v2.1/mobile/widget/providerwidget': widgets,
  'GET content/v2.1/mobile/ranking/providerwidgetranking': ranking,
};
