import { isNotFound } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { bringInTime } from '@/platform/askAgain';
import {
  movieData,
  movieDataFailure,
  movieDataSuccess,
  movieDetailsSuccess,
  similarMoviesOrShowsSuccess,
} from '@/store/actions/titles';
import { askStore } from '@/store/askStore';
import { store } from '@/store/store';
import { otherwise } from '@/utils/caught';
import { newEntries } from '@/utils/title/titleIdentity';
import { loadContentTypeOf } from './loadKey';
import { preparePlayback } from './play/preparePlayback';
import { requestTitle, type TitleAnswer } from './requestTitle';
import { markTitleFlags } from '@/account/titles/markTitleFlags';
import { reportMissingPlayback, reportTitleView } from './titlePageEvents';
import { trackNotificationTitleClick } from './titleReactions';
import type { TitlePage } from './titlePage';

const SIMILAR_TITLES = 5;

/** For series opened from these pages, the card's data is better than an error. */
const KEEPS_SERIES = ['Search', 'RecentHistory'];

const textOf = (reason: unknown) => (reason instanceof Error ? reason.message : '');

/**
 * A record without a name would leave the page almost blank. An empty name is fine, as the title has everything else.
 */
const isWhole = (title?: TitleRecord): title is TitleRecord => title?.name !== undefined;

/** Loads the title and fills the page. Only the newest load of a page may update it. */
export async function loadTitleDetail(page: TitlePage, key = page.loadKey): Promise<void> {
  const isNewest = page.loads.begin();
  page.loadKey = key;
  // The card's data isn't enough to offer a plan.
  page.decidedFor = '';
  page.tell({ type: 'loadStarted' });
  try {
    const answer = await requestTitle(page.params(), page.loadKey);
    if (!isNewest()) return;
    const titles = answer.movies ?? answer.shows;
    const title = titles?.[0];
    if (isWhole(title)) applyTitleDetail(page, title);
    else page.tell({ type: 'nothingArrived', isGone: isNotFound(undefined, titles) });
  } catch (reason) {
    if (!isNewest()) return;
    store.dispatch(movieDataFailure([]));
    const isGone = isNotFound(reason);
    const params = page.params();
    if (isGone || (loadContentTypeOf(params) === 'show' && KEEPS_SERIES.includes(params.source ?? '')))
      page.tell({ type: 'nothingArrived', isGone });
    else page.tell({ type: 'loadFailed', message: textOf(reason) });
  }
}

/** Shows another title on the same page. */
export function loadOtherTitle(page: TitlePage, title: TitleRecord, key: string): void {
  page.playbacks.end();
  page.tell({ type: 'otherTitleOpened', title });
  store.dispatch(movieData());
  void loadTitleDetail(page, key);
}

function applyTitleDetail(page: TitlePage, record: TitleRecord): void {
  const title = takeOverTitle(page, record);
  reportTitleView(page, title);
  reportMissingPlayback(title);
  if (page.params().pageName === 'notification') trackNotificationTitleClick(page, title);
}

function takeOverTitle(page: TitlePage, record: TitleRecord): TitleRecord {
  const [marked] = markTitleFlags([record]);
  // The server doesn't store dislikes, so keep the one on this page.
  const title = { ...marked, disliked: page.now().titleData.disliked };
  page.tell({ type: 'titleArrived', title });
  void preparePlayback(page);
  if (!page.now().similarTitles) void loadSimilarTitles(page, title);
  return title;
}

/** Reloads the title while the user is on its page. Without an answer, the known data is evaluated again. */
export async function renewTitle(page: TitlePage): Promise<void> {
  const isNewest = page.loads.current();
  const { movies, shows }: TitleAnswer = await requestTitle(page.params(), page.loadKey).catch(otherwise({}));
  const { titleData, load } = page.now();
  const title = [(movies ?? shows)?.[0], load === 'ready' ? titleData : undefined].find(isWhole);
  if (title && isNewest()) takeOverTitle(page, title);
}

/**
 * While the page is in front, keeps its title and similar titles in the store, for pages that open from here, such as
 * photos and episodes. Answers that reach the store may be for a page below, and are replaced.
 */
export function shareTitle(page: TitlePage): () => void {
  const share = () => {
    const { titleData, similarTitles, load } = page.now();
    if ((load !== 'ready' && load !== 'cardOnly') || !page.navigation.isFocused()) return;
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
  const show = (titles: TitleRecord[]) => isNewest() && page.tell({ type: 'similarArrived', titles });
  const isThere = await bringInTime(async () => {
    const { result } = await askStore('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {
      type: title.content_type ?? '',
      strimzo_id: title.strimzo_id ?? '',
      limit: SIMILAR_TITLES,
    });
    show(markTitleFlags(newEntries(result ?? [])));
    return true;
  }, isNewest);
  if (!isThere) show([]);
}
