import { join } from 'node:path';
import { createFileServer } from '../http/files.mjs';
import { normalizePath } from '../http/router.mjs';
import { renderQuizPage } from './quiz.mjs';
import {
  renderArticlePage,
  renderListiclePage,
  renderPartnerPage,
  renderStorePage,
  renderTitlePage,
} from './contentPages.mjs';
import { renderSupportPage } from './support.mjs';
import { escapeHtml, renderPage } from './webPage.mjs';

/** Functions that create a page, keyed by the first part of its path after `site/`. */
const PAGE_RENDERERS = {
  news: renderArticlePage,
  interviews: renderArticlePage,
  reviews: renderArticlePage,
  listicles: renderListiclePage,
  quiz: renderQuizPage,
  movie: renderTitlePage,
  show: renderTitlePage,
  sports: renderTitlePage,
  tournament: renderTitlePage,
  partner: renderPartnerPage,
};

function getSitePage({ path }) {
  const [, kind, ...rest] = normalizePath(path).split('/');
  const page = Object.hasOwn(PAGE_RENDERERS, kind)
    ? PAGE_RENDERERS[kind](rest.join('/'))
    : renderSupportPage(kind);
  return page ?? renderPlaceholderPage({ path });
}

/** Unknown paths get a placeholder, so that no link is broken. */
function renderPlaceholderPage({ path }) {
  const heading =
    escapeHtml(normalizePath(path).split('/').slice(1).join(' · ').replaceAll('-', ' ')) || 'Strimzo';
  return renderPage(heading, `<h1>${heading}</h1><p>This page is outside the app.</p>`);
}

const fontFiles = createFileServer(
  join(import.meta.dirname, '../../node_modules/@expo-google-fonts/ibm-plex-sans'),
  () => 'max-age=3600',
);

/** Our website, partner sites and the app stores. */
export const siteRoutes = {
  'GET site/*': getSitePage,
  'GET media/fonts/*': (request) =>
    fontFiles.serve(request.path.slice('media/fonts/'.length), request.headers),
  'GET store/*': ({ path }) => renderStorePage(normalizePath(path).split('/').slice(1).join('/')),
};
