import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { SeeAllHeader } from '@/components/ui/text/SeeAllHeader';
import { LazyView } from '@/components/ui/scroll/LazyView';
import type { PersonDetailRecord } from '@/constants/records';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleId } from '@/utils/title/titleFacts';
import { PhotoViewerModal } from '../photos/PhotoViewerModal';

const MAX_PHOTOS = 5;

/** The first photos of a person, alternately wide and narrow. */
export function PersonPhotosStrip({ person }: { person: PersonDetailRecord }) {
  const navigation = useAppNavigation();
  const [openPhotoIndex, setOpenPhotoIndex] = useState<number | null>(null);
  const { photos, name = '' } = person;
  if (!photos?.length) return null;

  const seeAll = () => {
    const role = person.content_type === 'crew' ? person.profession?.[0] : '';
    void analyticsTracker.screenView(
      `/seeall/photos/${name}/${person.gender ?? ''}`,
      `/seeall/photos/${role ?? ''}/${getTitleId(person) ?? ''}/castCrewDetails`,
    );
    navigation.push('Photos', { type: 'Cast', castName: name });
  };
  return (
    <View style={styles.section}>
      {photos.length >= MAX_PHOTOS ? (
        <SeeAllHeader title="Photos" onPress={seeAll} sectionTitleStyle={styles.heading} />
      ) : (
        <SectionTitle text="Photos" style={[styles.heading, styles.headingMargin]} />
      )}
      <LazyView height={WIDE_PHOTO.height} style={styles.strip}>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.photos}>
          {photos.slice(0, MAX_PHOTOS).map(({ url }, index) => (
            <PosterImage
              key={`key${index}`}
              {...(index % 2 ? NARROW_PHOTO : WIDE_PHOTO)}
              source={url || undefined}
              placeholderSize={styles.placeholder}
              accessibilityLabel={`Photo ${index + 1}`}
              onPress={() => setOpenPhotoIndex(index)}
            />
          ))}
        </ScrollView>
      </LazyView>
      <PhotoViewerModal
        photos={photos}
        startIndex={openPhotoIndex}
        source="ActorDetails"
        onClose={() => setOpenPhotoIndex(null)}
      />
    </View>
  );
}

const WIDE_PHOTO = { width: moderateScale(152), height: moderateScale(111) };
const NARROW_PHOTO = { width: moderateScale(81.42), height: moderateScale(111) };

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(22) },
  heading: { fontSize: moderateScale(15) },
  headingMargin: { marginLeft: PAGE_MARGIN },
  strip: { marginTop: moderateScale(12) },
  photos: { gap: moderateScale(14), paddingHorizontal: PAGE_MARGIN },
  placeholder: { width: moderateScale(56), height: moderateScale(111) },
});
