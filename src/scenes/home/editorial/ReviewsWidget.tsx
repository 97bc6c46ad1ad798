import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import { SkeletonList } from '@/components/ui/loading/SkeletonList';
import { HOME_SCREEN_SECTIONS } from '@/constants/homeWidgets';
import type { ReviewRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { platformName } from '@/platform/platformName';
import * as smartlook from '@/platform/analytics/smartlook';
import { useAppNavigation } from '@/utils/appNavigation';
import { getRankedRecords } from '@/utils/getRankedRecords';
import { ReviewList } from './ReviewList';

async function loadReviews(): Promise<boolean> {
  const { data: response } = await corvidApi.getSectionData({
    responseType: 'full',
    page: 1,
    limit: 5,
    module_name: 'Home',
    platform: platformName(),
    section: HOME_SCREEN_SECTIONS.REVIEWS,
  });
  if (!response?.data) return false;
  actionDispatch('FETCH_REVIEWS_NEWS_FOR_HOME_SUCCESS', { data: getRankedRecords(response.data, 'review') });
  return true;
}

export function ReviewsWidget({ title = 'review' }: { title?: string }) {
  const navigation = useAppNavigation();
  const { data } = useContextStore((state) => state.home.reviews);
  const outcome = useWidgetLoad(loadReviews, data.length > 0);

  const openNewsRoom = () => {
    void analyticsTracker.screenView('/seeall/review//', `/seeall/review///Home/${title}`);
    actionDispatch('INITIATE_NEWS_ROOM_CONTENTS');
    smartlook.trackNavigation('HomeScreen', 'exit');
    navigation.push('NewsRoom', {
      source: 'Reviews',
      contentType: 'review',
      pageName: 'Home',
      section: title,
    });
  };
  return (
    <>
      {(outcome === 'loading' || outcome === 'shown') && (
        <HomeSectionHeader title={title} seeAll handleSeeAll={openNewsRoom} />
      )}
      {outcome === 'loading' && <SkeletonList />}
      {outcome === 'shown' && <ReviewList reviewsData={data as ReviewRecord[]} titleOfWidget={title} />}
    </>
  );
}
