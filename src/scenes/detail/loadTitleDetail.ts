import { isNotFound } from '@/api/httpRequest';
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
import { getContentTypeFromParams } from './titleParams';
import { preparePlayback } from './play/preparePlayback';
import { fetchTitle, type TitleDetailResponse } from './fetchTitle';
import { markTitleFlags } from '@/account/titles/markTitleFlags';
import { reportIfUnplayable, reportTitleView, trackNotificationTitleClick } from './titlePageEvents';
import type { TitlePage } from './titlePage';

const MAX_SIMILAR_TITLES = 5;

/** If a series opened from these pages fails to load, its page shows the card's data instead of an error. */
const SOURCES_WITH_DETAILED_CARDS = ['Search', 'RecentHistory'];

const getErrorMessage = (error: unknown) => (error instanceof Error ? error.message : '');

/** An empty name is fine, but a record without a `name` would leave the page almost blank. */
const isUsable = (title?: TitleRecord): title is TitleRecord => title?.name !== undefined;

/** Loads the title and fills the page. Only the newest load of a page may update it. */
export async function loadTitleDetail(page: TitlePage, key = page.loadKey): Promise<void> {
  const isLatest = page.loadTracker.start();
  page.loadKey = key;
  // Until the title has loaded, don't update the Play button when the user's plans change. The card's data isn't enough
  // to decide what the button offers.
  page.playOfferKey = '';
  page.dispatch({ type: 'loadStarted' });
  try {
    const response = await fetchTitle(page.params(), page.loadKey);
    if (!isLatest()) return;
    const titles = response.movies ?? response.shows;
    const title = titles?.[0];
    if (isUsable(title)) applyTitleDetail(page, title);
    else page.dispatch({ type: 'titleMissing', isNotFound: titles?.length === 0 });
  } catch (error) {
    if (!isLatest()) return;
    store.dispatch(movieDataFailure([]));
    const isTitleNotFound = isNotFound(error);
    const params = page.params();
    if (
      isTitleNotFound ||
      (getContentTypeFromParams(params) === 'show' &&
        SOURCES_WITH_DETAILED_CARDS.includes(params.source ?? ''))
    )
      page.dispatch({ type: 'titleMissing', isNotFound: isTitleNotFound });
    else page.dispatch({ type: 'loadFailed', message: getErrorMessage(error) });
  }
}

export function switchToTitle(page: TitlePage, title: TitleRecord, key: string): void {
  page.playbackTracker.cancel();
  page.dispatch({ type: 'titleSwitched', title });
  store.dispatch(movieData());
  void loadTitleDetail(page, key);
}

function applyTitleDetail(page: TitlePage, record: TitleRecord): void {
  const title = showTitle(page, record);
  reportTitleView(page, title);
  reportIfUnplayable(title);
  if (page.params().pageName === 'notification') trackNotificationTitleClick(page, title);
}

function showTitle(page: TitlePage, record: TitleRecord): TitleRecord {
  const [titleWithFlags] = markTitleFlags([record]);
  // The server doesn't store dislikes, so keep the one on this page.
  const title = { ...titleWithFlags, disliked: page.getState().titleData.disliked };
  page.dispatch({ type: 'titleArrived', title });
  void preparePlayback(page);
  if (!page.getState().similarTitles) void loadSimilarTitles(page, title);
  return title;
}

/**
 * Reloads the title of an open page. If that fails, applies the current data again, because the title may be playable
 * by now.
 */
export async function refreshTitle(page: TitlePage): Promise<void> {
  const isLatest = page.loadTracker.createLatestCheck();
  const { movies, shows }: TitleDetailResponse = await fetchTitle(page.params(), page.loadKey).catch(
    fallbackTo({}),
  );
  const { titleData, loadStatus } = page.getState();
  const title = [(movies ?? shows)?.[0], loadStatus === 'loaded' ? titleData : undefined].find(isUsable);
  if (title && isLatest()) showTitle(page, title);
}

/**
 * While the page is in front, keeps its title and similar titles in the store, for pages that open from here, such as
 * photos and episodes. Restores them if a late response for a page underneath overwrites them.
 */
export function syncTitleToStore(page: TitlePage): () => void {
  const updateStore = () => {
    const { titleData, similarTitles, loadStatus } = page.getState();
    if ((loadStatus !== 'loaded' && loadStatus !== 'cardOnly') || !page.navigation.isFocused()) return;
    const { movieOrShowReducer, movieOrShowDetails } = store.getState();
    if (movieOrShowReducer.movieOrShowData.data !== titleData)
      store.dispatch(movieDataSuccess({ data: titleData }));
    const { data, similarMoviesOrShows } = movieOrShowDetails.movieOrShowDetail;
    if (data.data !== titleData) store.dispatch(movieDetailsSuccess({ data: titleData }));
    if (similarTitles && similarMoviesOrShows?.data !== similarTitles)
      store.dispatch(similarMoviesOrShowsSuccess(similarTitles));
  };
  updateStore();
  const unsubscribers = [page.subscribe(updateStore), store.subscribe(updateStore)];
  return () => unsubscribers.forEach((unsubscribe) => unsubscribe());
}

async function loadSimilarTitles(page: TitlePage, title: TitleRecord): Promise<void> {
  const isLatest = page.loadTracker.createLatestCheck();
  const applyTitles = (titles: TitleRecord[]) =>
    isLatest() && page.dispatch({ type: 'similarTitlesArrived', titles });
  const hasLoaded = await loadWithRetry(async () => {
    const { result } = await dispatchRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {
      type: title.content_type ?? '',
      strimzo_id: title.strimzo_id ?? '',
      limit: MAX_SIMILAR_TITLES,
    });
    applyTitles(markTitleFlags(removeDuplicates(result ?? [])));
    return true;
  }, isLatest);
  if (!hasLoaded) applyTitles([]);
}
