import { useMemo, useRef } from 'react';
import { preferenceBody } from '@/account/preferenceBody';
import type { TitleRecord } from '@/constants/records';
import { useCorvid } from '@/context-store/CorvidContext';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { titleId } from '@/utils/titleFacts';

/** Likes and dislikes of the feed. The server decides about the likes of people who are signed in. */
export function useForYouReactions() {
  const { corvid } = useCorvid();
  const asking = useRef(new Set<string>()).current;

  return useMemo(() => {
    const isAccepted = async (title: TitleRecord) => {
      if (!getUserData(store.getState()).isLogin) return true;
      if (!title.liked) {
        const { data } = await corvid.addLike(preferenceBody('liked', title));
        return data?.status === 201;
      }
      const { data } = await corvid.deleteLike(titleId(title) ?? '', { contentType: title.content_type });
      return data?.status === 200;
    };

    const dislike = (title: TitleRecord) => dispatchBoth('DISLIKE_MOVIE', title);
    return {
      async handleLikeAction(title: TitleRecord) {
        const id = titleId(title) ?? '';
        // A second tap before the answer would send the same wish again.
        if (asking.has(id)) return;
        asking.add(id);
        const reaction = title.liked ? 'REMOVE_LIKE' : 'LIKE_MOVIE';
        if (await isAccepted(title)) dispatchBoth(reaction, title);
        asking.delete(id);
      },
      handleDisLikeAction: dislike,
      handleCloseInfoCard: dislike,
    };
  }, [corvid, asking]);
}
