import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { NO_IMAGE } from '@/utils/imageUrls';
import { AppText } from '@/components/ui/text/AppText';
import { ArticleMetaRow } from './ArticleMetaRow';
import { CardDivider } from '@/components/ui/CardDivider';
import type { ArticlePreviewProps } from './LargeArticleCard';
import { PosterImage } from '@/components/ui/image/PosterImage';

export const CompactArticleRow = memo(function CompactArticleRow({
  posterUrl,
  newsHeading = '',
  publisher = '',
  newsType = '',
  onPress,
}: ArticlePreviewProps) {
  const hasImage = posterUrl !== NO_IMAGE;
  return (
    <Touchable onPress={onPress} style={styles.card}>
      <View style={styles.row}>
        {hasImage ? (
          <PosterImage
            source={posterUrl}
            width={THUMBNAIL.width}
            height={THUMBNAIL.height}
            borderRadius={moderateScale(4)}
            placeholderSize={styles.placeholder}
          />
        ) : (
          <View style={styles.emptyThumbnail}>
            <Image source={IMAGES.default_poster_image} contentFit="contain" style={styles.placeholder} />
          </View>
        )}
        <View style={styles.textColumn}>
          <AppText text={newsHeading} numberOfLines={3} style={styles.heading} />
          <ArticleMetaRow publisher={publisher} newsType={newsType} />
        </View>
      </View>
      <CardDivider />
    </Touchable>
  );
});

const THUMBNAIL = { width: moderateScale(100), height: moderateScale(64) };

const styles = StyleSheet.create({
  card: { marginHorizontal: PAGE_MARGIN },
  row: { flexDirection: 'row', gap: moderateScale(10) },
  emptyThumbnail: {
    ...THUMBNAIL,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: moderateScale(4),
    borderColor: color.frame,
  },
  placeholder: { width: moderateScale(40), height: moderateScale(28) },
  textColumn: { flex: 1, justifyContent: 'center' },
  heading: { color: color.white, fontSize: moderateScale(14), lineHeight: moderateScale(16) },
});
