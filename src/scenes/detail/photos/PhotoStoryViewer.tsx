import { useEffect, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PageContainer } from '@/components/page/PageContainer';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Carousel, type CarouselHandle } from '@/components/ui/scroll/Carousel';
import { GradientView } from '@/components/ui/image/GradientView';
import { PlaceholderImage } from '@/components/ui/image/PlaceholderImage';
import { Title } from '@/components/ui/text/Title';
import type { PhotoRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { horizontalScale, moderateScale } from '@/theme/scale';
import { NO_IMAGE } from '@/utils/imageUrls';
import { PhotoTimer } from './PhotoTimer';

type PhotoStoryViewerProps = {
  photosData: PhotoRecord[];
  /** The page's name in analytics events. "ActorDetails" also stands for the list of all episodes. */
  source?: string;
  closeModal: () => void;
};

/** A full-screen slideshow. It pauses while the user touches a photo, or uses a keyboard or screen reader. */
export function PhotoStoryViewer({ photosData, source = '', closeModal }: PhotoStoryViewerProps) {
  const carousel = useRef<CarouselHandle>(null);
  const [index, setIndex] = useState(0);
  const [isPaused, setIsPaused] = useState(false);
  const firstPhoto = photosData[0];

  useEffect(() => {
    void analyticsTracker.screenView(
      `/photoDetail/${firstPhoto.name ?? ''}/${firstPhoto.uniqueId ?? ''}`,
      `/photoDetail/${source}`,
    );
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once each time the viewer opens
  }, []);

  const showNextPhoto = () => {
    if (photosData.length === 1) return closeModal();
    const nextIndex = (index + 1) % photosData.length;
    // Don't animate the jump back to the first photo, which would rush past all others.
    carousel.current?.show(nextIndex, { animated: nextIndex > 0 });
  };

  return (
    <PageContainer hideHeader removeScrollView>
      <View style={styles.photos}>
        <Carousel
          ref={carousel}
          data={photosData}
          renderItem={renderPhoto}
          onIndexChange={setIndex}
          onInUseChange={setIsPaused}
        />
      </View>
      <View style={styles.header}>
        <ProgressRow count={photosData.length} index={index} isPaused={isPaused} onEnd={showNextPhoto} />
        <Touchable accessibilityLabel="Close" hitSlop={14} onPress={closeModal} style={styles.closeButton}>
          <Image source={IMAGES.close_white} contentFit="contain" style={styles.closeIcon} />
        </Touchable>
      </View>
      <Caption photo={photosData[index] ?? firstPhoto} />
    </PageContainer>
  );
}

const renderPhoto = ({ url, Title: title, name }: PhotoRecord) => (
  <View accessible accessibilityRole="image" accessibilityLabel={title || name}>
    <PlaceholderImage
      source={{ uri: url || NO_IMAGE }}
      placeholderSize={styles.placeholder}
      contentFit="contain"
      priority="high"
      style={styles.photo}
    />
  </View>
);

type ProgressRowProps = { count: number; index: number; isPaused: boolean; onEnd: () => void };

const SEGMENT_GAP = moderateScale(2);
const ROW_MARGIN = 28;

/** One segment per photo. If there are too many to fit, the row scrolls to the current one. */
function ProgressRow({ count, index, isPaused, onEnd }: ProgressRowProps) {
  const row = useRef<FlatList>(null);
  const width = Math.max(
    MIN_SEGMENT_WIDTH,
    moderateScale((layout.SCREEN_WIDTH - ROW_MARGIN - count * SEGMENT_GAP) / count),
  );
  const widthWithGap = width + SEGMENT_GAP;
  useEffect(() => {
    row.current?.scrollToIndex({ index, viewOffset: horizontalScale(200), animated: true });
  }, [index]);
  return (
    <FlatList
      ref={row}
      horizontal
      scrollEnabled={false}
      bounces={false}
      showsHorizontalScrollIndicator={false}
      data={Array.from({ length: count }, (_item, segment) => segment)}
      keyExtractor={String}
      extraData={[index, isPaused]}
      getItemLayout={(_data, segment) => ({
        length: widthWithGap,
        offset: segment * widthWithGap,
        index: segment,
      })}
      renderItem={({ item: segment }) => (
        <View style={[styles.segment, { width }]}>
          {segment < index && <View style={[styles.filled, { width }]} />}
          {segment === index && <PhotoTimer key={index} width={width} isPaused={isPaused} onEnd={onEnd} />}
        </View>
      )}
    />
  );
}

function Caption({ photo }: { photo: PhotoRecord }) {
  const title = photo.Title || photo.name;
  return (
    <GradientView colors={FADE_TO_DARK} style={styles.caption}>
      {!!title && <Title text={title} style={styles.title} />}
      <View style={styles.line} />
      <View style={styles.creditRow}>
        <AppText text={photo.Credit ? `© ${photo.Credit}` : ''} style={styles.credit} />
      </View>
    </GradientView>
  );
}

const FADE_TO_DARK = ['#0E061C00', '#0E061CBE', '#0E061C'] as const;
const MIN_SEGMENT_WIDTH = 3;

const styles = StyleSheet.create({
  header: { marginTop: moderateScale(20), paddingHorizontal: moderateScale(13) },
  segment: {
    height: moderateScale(4),
    marginRight: SEGMENT_GAP,
    borderRadius: moderateScale(6),
    overflow: 'hidden',
    backgroundColor: '#322549',
  },
  filled: { height: '100%', backgroundColor: color.highlight },
  closeButton: { alignSelf: 'flex-end', marginTop: moderateScale(20), marginHorizontal: PAGE_MARGIN },
  closeIcon: { width: moderateScale(18), height: moderateScale(18) },
  photos: { position: 'absolute', top: 0, left: 0, right: 0, bottom: 0 },
  photo: { backgroundColor: 'transparent', height: layout.SCREEN_HEIGHT },
  placeholder: { width: moderateScale(120), height: moderateScale(120) },
  caption: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  title: { marginTop: moderateScale(6), marginHorizontal: PAGE_MARGIN },
  line: { height: 1, marginTop: moderateScale(10), backgroundColor: color.sheetLine },
  creditRow: {
    minHeight: moderateScale(54),
    paddingVertical: moderateScale(19),
    paddingHorizontal: PAGE_MARGIN,
    backgroundColor: '#0E061C',
  },
  credit: { color: color.captionText, fontSize: moderateScale(12) },
});
