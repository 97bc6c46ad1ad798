import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import type { PersonDetailRecord } from '@/constants/records';
import { ImageBackground } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatDateDDMMYY } from '@/utils/dates';
import { PhotoViewerModal } from '../photos/PhotoViewerModal';

type PersonHeaderProps = {
  profileData: PersonDetailRecord;
  /** Until the person has loaded, only the tapped card's data is known, or nothing if a link opened the page. */
  isLoading: boolean;
};

export function PersonHeader({ profileData: person, isLoading }: PersonHeaderProps) {
  const { _id, name, headshot, profession } = person;
  const [isPhotoOpen, setIsPhotoOpen] = useState(false);
  const birthday = formatDateDDMMYY(person.born_on);
  return (
    <ImageBackground source={IMAGES.actor_bg} contentFit="cover" style={styles.row}>
      <PosterImage
        source={headshot || undefined}
        width={moderateScale(99)}
        height={moderateScale(146)}
        borderRadius={moderateScale(5)}
        placeholderSize={styles.placeholder}
        accessibilityLabel={name && `Photo of ${name}`}
        onPress={() => setIsPhotoOpen(true)}
      />
      <View style={styles.facts}>
        {!!name && <AppText text={name} fontStyle="bold" numberOfLines={3} style={styles.name} />}
        {isLoading && (
          <>
            {!name && <SkeletonBlock wrapperStyle={styles.nameSkeleton} />}
            <SkeletonBlock wrapperStyle={styles.professionSkeleton} />
            <SkeletonBlock wrapperStyle={styles.bornSkeleton} />
          </>
        )}
        {!isLoading && !!profession?.length && <AppText text={profession[0]} style={styles.profession} />}
        {!isLoading && !!birthday && (
          <AppText text={UI_TEXT.born} fontStyle="bold" style={styles.born}>
            <AppText text={` : ${birthday}`} style={styles.born} />
          </AppText>
        )}
      </View>
      <PhotoViewerModal
        photos={[{ url: headshot, _id, Title: name, name }]}
        startIndex={isPhotoOpen ? 0 : null}
        source="ActorDetails"
        onClose={() => setIsPhotoOpen(false)}
      />
    </ImageBackground>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(16),
    marginVertical: moderateScale(8),
    marginHorizontal: PAGE_MARGIN,
  },
  placeholder: { width: moderateScale(56), height: moderateScale(82) },
  facts: { flex: 1, gap: moderateScale(6) },
  name: { color: color.white, fontSize: moderateScale(18) },
  profession: { color: color.softText, fontSize: moderateScale(16) },
  nameSkeleton: { width: moderateScale(150), height: moderateScale(22), borderRadius: 4 },
  professionSkeleton: { width: moderateScale(90), height: moderateScale(20), borderRadius: 4 },
  bornSkeleton: { width: moderateScale(130), height: moderateScale(16), borderRadius: 4 },
  born: { color: color.white, fontSize: moderateScale(13) },
});
