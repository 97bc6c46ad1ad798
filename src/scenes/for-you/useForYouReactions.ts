import { useMemo } from 'react';
import { useRoute } from '@react-navigation/native';
import { logTitleEvent } from '@/account/engineEvents';
import { preferenceBody } from '@/account/preferenceBody';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { titleEventName, titleLabel } from '@/utils/titleEvents';
import { scoreText, titleId } from '@/utils/titleFacts';

/** The server decides about the likes of people who are signed in. */
async function isAccepted(title: TitleRecord): Promise<boolean> {
  if (!getUserData(store.getState()).isLogin) return true;
  if (!title.liked) return (await corvidApi.addLike(preferenceBody('liked', title))).data?.status === 201;
  const { data } = await corvidApi.deleteLike(titleId(title) ?? '', { contentType: title.content_type });
  return data?.status === 200;
}

/** Likes and dislikes of the feed. A dislike stays on the device. */
export function useForYouReactions() {
  const { name: routeName } = useRoute();

  return useMemo(() => {
    const asking = new Set<string>();
    const track = (title: TitleRecord, reaction: 'like' | 'unlike' | 'dislike') => {
      const event = titleEventName(title, reaction);
      analyticsTracker.track(event, {
        eventAction: 'ForYou/icon',
        eventLabel: titleLabel(title, title.strimzo_id),
        eventValue: scoreText(title.match_score),
      });
      logTitleEvent(event, title, 'foryou', {
        title_name: title.name,
        title_id: titleId(title),
        event_location: routeName.toLowerCase(),
      });
    };
    const dislike = (title: TitleRecord) => {
      track(title, 'dislike');
      dispatchBoth('DISLIKE_MOVIE', title);
    };
    return {
      async handleLikeAction(title: TitleRecord) {
        const id = titleId(title) ?? '';
        // A second tap before the answer would send the same wish again.
        if (asking.has(id)) return;
        asking.add(id);
        const { liked } = title;
        track(title, liked ? 'unlike' : 'like');
        if (await isAccepted(title)) dispatchBoth(liked ? 'REMOVE_LIKE' : 'LIKE_MOVIE', title);
        asking.delete(id);
      },
      handleDisLikeAction: (title: TitleRecord) => {
        if (!title.disliked) dislike(title);
      },
      handleCloseInfoCard: dislike,
    };
  }, [routeName]);
}
