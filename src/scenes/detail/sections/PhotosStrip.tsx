import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { SeeAllHeader } from '@/components/ui/text/SeeAllHeader';
import { LazyView } from '@/components/ui/scroll/LazyView';
import type { TitleRecord } from '@/constants/records';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getAllGenresNames, getTitleId } from '@/utils/title/titleFacts';
import { PhotoViewerModal } from '../photos/PhotoViewerModal';

const MAX_PHOTOS = 5;

export const PhotosStrip = memo(function PhotosStrip({ title }: { title: TitleRecord }) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const [openIndex, setOpenIndex] = useState<number | null>(null);
  const { photos } = title;
  if (!photos?.length) return null;

  const openPhoto = (index: number) => {
    logREAnalytics(
      title.content_type === 'movie' ? 'movie_details_photo_click' : 'show_details_photo_click',
      {
        title_name: title.name,
        title_id: title._id,
        formatted_id: title._id,
        page_name: routeName,
        photo_name: photos[index].caption,
        event_location: `${routeName.toLowerCase()}_Photos_and_Stills`,
      },
    );
    setOpenIndex(index);
  };
  const seeAll = () => {
    void analyticsTracker.screenView(
      '',
      `/seeall/photos//${getAllGenresNames(title).join(',')}/${getTitleId(title) ?? ''}/movieOrShowDetails`,
    );
    navigation.push('Photos', { type: 'Photos' });
  };

  return (
    <View style={styles.section}>
      {photos.length > MAX_PHOTOS ? (
        <SeeAllHeader title="Photos and Stills" onPress={seeAll} sectionTitleStyle={styles.heading} />
      ) : (
        <SectionTitle text="Photos and Stills" style={[styles.heading, styles.headingMargin]} />
      )}
      <LazyView height={PHOTO_SIZE.height} style={styles.row}>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.cards}>
          {photos.slice(0, MAX_PHOTOS).map((photo, index) => (
            <PosterImage
              key={`key${index}`}
              {...PHOTO_SIZE}
              source={photo.url || undefined}
              accessibilityLabel={`Photo ${index + 1}`}
              placeholderSize={styles.placeholder}
              onPress={() => openPhoto(index)}
            />
          ))}
        </ScrollView>
      </LazyView>
      <PhotoViewerModal photos={photos} startIndex={openIndex} onClose={() => setOpenIndex(null)} />
    </View>
  );
});

const PHOTO_SIZE = { width: moderateScale(170), height: moderateScale(0.5625 * 170) };

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(22) },
  headingMargin: { marginHorizontal: PAGE_MARGIN },
  heading: { fontSize: moderateScale(15) },
  row: { marginTop: moderateScale(8) },
  cards: { gap: moderateScale(10), paddingHorizontal: PAGE_MARGIN },
  placeholder: { width: moderateScale(56), height: moderateScale(56) },
});
