import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PageContainer } from '@/components/page/PageContainer';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import type { PhotoRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { Image } from '@/platform/Image';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';
import { getWebpUrl } from '@/utils/imageUrls';
import { PhotoViewerModal } from './PhotoViewerModal';

const NO_PHOTOS: PhotoRecord[] = [];

/** All photos of the title or person whose page is underneath this one. */
export function PhotosScreen() {
  const { type, castName } = usePageParams<'Photos'>();
  const isForPerson = type === 'Cast';
  const [person] = useState(() => contextStore.getState().actorDetail.data);
  const titleState = useInitialTitleState();
  const photos = (isForPerson ? person : titleState.data).photos ?? NO_PHOTOS;
  const [openIndex, setOpenIndex] = useState<number | null>(null);

  const openPhoto = (index: number) => {
    setOpenIndex(index);
    analyticsTracker.track('photo_expand_caption', {
      eventAction: photos[index]._id,
    });
  };

  return (
    <>
      <PageContainer title="Photos and Stills" textTransform="none" translucent>
        <AppText text={castName || titleState.data.name} fontStyle="semiBold" style={styles.heading} />
        <View style={styles.grid}>
          {photos.map((photo, index) => (
            <Touchable
              key={`key${index}`}
              accessibilityLabel={`Photo ${index + 1}`}
              onPress={() => openPhoto(index)}
              style={styles.cell}
            >
              {!!photo.url && (
                <Image source={{ uri: getThumbnailUrl(photo.url) }} transition={150} style={styles.photo} />
              )}
            </Touchable>
          ))}
        </View>
      </PageContainer>
      {!isForPerson && titleState.loading && <LoaderOverlay />}
      <PhotoViewerModal photos={photos} startIndex={openIndex} onClose={() => setOpenIndex(null)} />
    </>
  );
}

/** Returns the title that this page was opened for, even if a link has since replaced it in the store. */
function useInitialTitleState() {
  const latestTitleState = useSelector((state: RootState) => state.movieOrShowReducer.movieOrShowData);
  const [titleState, setTitleState] = useState(latestTitleState);
  if (titleState.loading && !latestTitleState.loading) setTitleState(latestTitleState);
  return titleState;
}

const THUMBNAIL_SIZE = layout.SCREEN_WIDTH / 2;
const getThumbnailUrl = (url: string) => getWebpUrl(THUMBNAIL_SIZE, THUMBNAIL_SIZE, url);

const GAP = 5;
const CELL_SIZE = Math.floor((layout.SCREEN_WIDTH - 4 * GAP) / 3);

const styles = StyleSheet.create({
  heading: {
    marginVertical: moderateScale(10),
    marginLeft: PAGE_MARGIN,
    color: color.white,
    fontSize: moderateScale(18),
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP, paddingHorizontal: GAP },
  cell: {
    width: CELL_SIZE,
    height: CELL_SIZE,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: color.imageBackground,
  },
  photo: { width: '100%', height: '100%' },
});
