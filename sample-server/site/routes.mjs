import path from 'node:path';
import { createFileServer } from '../http/files.mjs';
import { plainPath } from '../http/router.mjs';
import { quizPage } from './quiz.mjs';
import { articlePage, listPage, partnerPage, storePage, titlePage } from './reading.mjs';
import { supportPage } from './support.mjs';
import { plain, webPage } from './webPage.mjs';

/** Keyed by the first word of the address. */
const PAGES = {
  news: articlePage,
  interviews: articlePage,
  reviews: articlePage,
  listicles: listPage,
  quiz: quizPage,
  movie: titlePage,
  show: titlePage,
  sports: titlePage,
  tournament: titlePage,
  partner: partnerPage,
};

function sitePage({ path }) {
  const [, kind, ...rest] = plainPath(path).split('/');
  const page = Object.hasOwn(PAGES, kind) ? PAGES[kind](rest.join('/')) : supportPage(kind);
  return page ?? otherPage({ path });
}

/** Any other address gets a plain page, so that every link leads somewhere. */
function otherPage({ path }) {
  const words = plain(plainPath(path).split('/').slice(1).join(' · ').replaceAll('-', ' ')) || 'Strimzo';
  return webPage(words, `<h1>${words}</h1><p>This page is outside the app.</p>`);
}

const fonts = createFileServer(
  path.join(import.meta.dirname, '../../node_modules/@expo-google-fonts/ibm-plex-sans'),
  () => 'max-age=3600',
);

/** The website that links and articles lead to, and the app stores. */
export const siteRoutes = {
  'GET site/*': sitePage,
  'GET media/fonts/*': (request) => fonts.answer(request.path.slice('media/fonts/'.length), request.headers),
  'GET store/*': ({ path }) => storePage(plainPath(path).split('/').slice(1).join('/')),
};
