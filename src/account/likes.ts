import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { markOpenTitle } from '@/store/openTitle';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { titleId } from '@/utils/titleFacts';
import { preferenceBody } from './preferenceBody';

// What a person thinks of a title. Of a guest it stays on the device; everybody else sees a like or a dislike once
// the server has it.

const isSignedIn = () => !!getUserData(store.getState()).isLogin;

type Opinion = Pick<TitleRecord, 'liked' | 'disliked' | 'addedToWatchList'>;

function mark(title: TitleRecord, opinion: Opinion): void {
  // The mark goes on the record itself, because a page may show a title that no list of the stores holds.
  Object.assign(title, opinion);
  markOpenTitle(title, opinion);
}

const waiting = new Set<string | undefined>();

/** While the server is asked about a title, a further tap would send the same wish again. */
export const isWaitingForServer = (title: TitleRecord): boolean => waiting.has(titleId(title));

async function askOnce(title: TitleRecord, ask: () => Promise<void>): Promise<void> {
  if (isWaitingForServer(title)) return;
  waiting.add(titleId(title));
  await ask();
  waiting.delete(titleId(title));
}

export const toggleLike = (title: TitleRecord) =>
  askOnce(title, async () => {
    if (title.liked) {
      // Gone from here in any case: a server that does not know the like has nothing to remove.
      if (isSignedIn()) await deleteLike(title);
      mark(title, { liked: false, disliked: false });
      dispatchBoth('REMOVE_LIKE', title);
    } else if (!isSignedIn() || (await isLikedOnServer(title))) {
      mark(title, { liked: true, disliked: false });
      dispatchBoth('LIKE_MOVIE', title);
    }
  });

/** The server keeps no dislikes. What it has of a disliked title are the like and the place on the watchlist. */
export const toggleDislike = (title: TitleRecord) =>
  askOnce(title, async () => {
    if (title.disliked) {
      mark(title, { disliked: false });
      dispatchBoth('REMOVE_DISLIKE_MOVIE', title);
    } else if (isSignedIn()) {
      await Promise.all([
        deleteLike(title).then((status) => status === 200 && markDisliked(title, 'REMOVE_LIKE')),
        // A title that was not on the list comes back as a failure.
        deleteFromWatchlist(title).then(
          (status) => (status ?? 200) === 200 && markDisliked(title, 'REMOVE_FROM_WATCHLIST'),
        ),
      ]);
    } else markDisliked(title, 'REMOVE_FROM_WATCHLIST');
  });

function markDisliked(title: TitleRecord, removal: 'REMOVE_LIKE' | 'REMOVE_FROM_WATCHLIST'): void {
  mark(title, { liked: false, addedToWatchList: false, disliked: true });
  dispatchBoth(removal, title);
  dispatchBoth('DISLIKE_MOVIE', title);
}

// Each answers with the HTTP status, or with nothing when the request has failed.

const isLikedOnServer = async (title: TitleRecord) =>
  (await corvidApi.addLike(preferenceBody('liked', title))).data?.status === 201;

const deleteLike = async (title: TitleRecord) =>
  (await corvidApi.deleteLike(titleId(title) ?? '', { contentType: title.content_type })).data?.status;

const deleteFromWatchlist = async (title: TitleRecord) =>
  (await corvidApi.deleteWatchlist(titleId(title) ?? '', { contentType: title.content_type })).data?.status;
