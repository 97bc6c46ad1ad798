import { isNotFound } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { loadWithRetry } from '@/platform/retry';
import {
  movieData,
  movieDataFailure,
  movieDataSuccess,
  movieDetailsSuccess,
  similarMoviesOrShowsSuccess,
} from '@/store/actions/titles';
import { dispatchRequest } from '@/store/dispatchRequest';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { removeDuplicates } from '@/utils/title/titleIdentity';
import { contentTypeToLoad } from './titleFromParams';
import { preparePlayback } from './play/preparePlayback';
import { requestTitle, type TitleAnswer } from './requestTitle';
import { markTitleFlags } from '@/account/titles/markTitleFlags';
import { reportMissingPlayback, reportTitleView } from './titlePageEvents';
import { trackNotificationTitleClick } from './titleReactions';
import type { TitlePage } from './titlePage';

const SIMILAR_TITLES = 5;

/** For series opened from these pages, the card's data is better than an error. */
const SOURCES_WITH_USABLE_CARDS = ['Search', 'RecentHistory'];

const errorMessageOf = (reason: unknown) => (reason instanceof Error ? reason.message : '');

/**
 * A record without a name would leave the page almost blank. An empty name is fine, as the title has everything else.
 */
const isComplete = (title?: TitleRecord): title is TitleRecord => title?.name !== undefined;

/** Loads the title and fills the page. Only the newest load of a page may update it. */
export async function loadTitleDetail(page: TitlePage, key = page.loadKey): Promise<void> {
  const isNewest = page.loads.begin();
  page.loadKey = key;
  // The card's data isn't enough to offer a plan.
  page.decidedFor = '';
  page.dispatch({ type: 'loadStarted' });
  try {
    const answer = await requestTitle(page.params(), page.loadKey);
    if (!isNewest()) return;
    const titles = answer.movies ?? answer.shows;
    const title = titles?.[0];
    if (isComplete(title)) applyTitleDetail(page, title);
    else page.dispatch({ type: 'nothingArrived', isGone: isNotFound(undefined, titles) });
  } catch (reason) {
    if (!isNewest()) return;
    store.dispatch(movieDataFailure([]));
    const isGone = isNotFound(reason);
    const params = page.params();
    if (
      isGone ||
      (contentTypeToLoad(params) === 'show' && SOURCES_WITH_USABLE_CARDS.includes(params.source ?? ''))
    )
      page.dispatch({ type: 'nothingArrived', isGone });
    else page.dispatch({ type: 'loadFailed', message: errorMessageOf(reason) });
  }
}

/** Shows another title on the same page. */
export function loadOtherTitle(page: TitlePage, title: TitleRecord, key: string): void {
  page.playbacks.end();
  page.dispatch({ type: 'otherTitleOpened', title });
  store.dispatch(movieData());
  void loadTitleDetail(page, key);
}

function applyTitleDetail(page: TitlePage, record: TitleRecord): void {
  const title = applyTitleRecord(page, record);
  reportTitleView(page, title);
  reportMissingPlayback(title);
  if (page.params().pageName === 'notification') trackNotificationTitleClick(page, title);
}

function applyTitleRecord(page: TitlePage, record: TitleRecord): TitleRecord {
  const [marked] = markTitleFlags([record]);
  // The server doesn't store dislikes, so keep the one on this page.
  const title = { ...marked, disliked: page.getState().titleData.disliked };
  page.dispatch({ type: 'titleArrived', title });
  void preparePlayback(page);
  if (!page.getState().similarTitles) void loadSimilarTitles(page, title);
  return title;
}

/** Reloads the title while the user is on its page. Without an answer, the known data is evaluated again. */
export async function refreshTitle(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const { movies, shows }: TitleAnswer = await requestTitle(page.params(), page.loadKey).catch(
    fallbackTo({}),
  );
  const { titleData, loadStatus } = page.getState();
  const title = [(movies ?? shows)?.[0], loadStatus === 'ready' ? titleData : undefined].find(isComplete);
  if (title && isNewest()) applyTitleRecord(page, title);
}

/**
 * While the page is in front, keeps its title and similar titles in the store, for pages that open from here, such as
 * photos and episodes. Answers that reach the store may be for a page below, and are replaced.
 */
export function keepTitleInStore(page: TitlePage): () => void {
  const share = () => {
    const { titleData, similarTitles, loadStatus } = page.getState();
    if ((loadStatus !== 'ready' && loadStatus !== 'cardOnly') || !page.navigation.isFocused()) return;
    const { movieOrShowReducer, movieOrShowDetails } = store.getState();
    if (movieOrShowReducer.movieOrShowData.data !== titleData)
      store.dispatch(movieDataSuccess({ data: titleData }));
    const { data, similarMoviesOrShows } = movieOrShowDetails.movieOrShowDetail;
    if (data.data !== titleData) store.dispatch(movieDetailsSuccess({ data: titleData }));
    if (similarTitles && similarMoviesOrShows?.data !== similarTitles)
      store.dispatch(similarMoviesOrShowsSuccess(similarTitles));
  };
  share();
  const endings = [page.subscribe(share), store.subscribe(share)];
  return () => endings.forEach((end) => end());
}

async function loadSimilarTitles(page: TitlePage, title: TitleRecord): Promise<void> {
  const isNewest = page.loads.current();
  const show = (titles: TitleRecord[]) => isNewest() && page.dispatch({ type: 'similarArrived', titles });
  const isThere = await loadWithRetry(async () => {
    const { result } = await dispatchRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {
      type: title.content_type ?? '',
      strimzo_id: title.strimzo_id ?? '',
      limit: SIMILAR_TITLES,
    });
    show(markTitleFlags(removeDuplicates(result ?? [])));
    return true;
  }, isNewest);
  if (!isThere) show([]);
}
