import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/text/AppText';
import { ArticleMetaRow } from './ArticleMetaRow';
import { CardDivider } from '@/components/ui/CardDivider';
import { PosterImage } from '@/components/ui/image/PosterImage';

export type ArticlePreviewProps = {
  posterUrl: string;
  newsHeading?: string;
  publisher?: string;
  newsType?: string;
  onPress: () => void;
};

export const LargeArticleCard = memo(function LargeArticleCard({
  posterUrl,
  newsHeading = '',
  publisher = '',
  newsType = '',
  onPress,
}: ArticlePreviewProps) {
  return (
    <Touchable onPress={onPress} style={styles.card}>
      <PosterImage
        source={posterUrl}
        borderRadius={moderateScale(8)}
        style={styles.cover}
        placeholderSize={styles.placeholder}
      />
      <AppText text={newsHeading} fontStyle="bold" numberOfLines={3} style={styles.heading} />
      {!!(publisher || newsType) && <ArticleMetaRow publisher={publisher} newsType={newsType} />}
      <CardDivider />
    </Touchable>
  );
});

const styles = StyleSheet.create({
  card: { marginHorizontal: PAGE_MARGIN },
  cover: { width: '100%', aspectRatio: 16 / 9 },
  placeholder: { width: layout.SCREEN_WIDTH - 2 * PAGE_MARGIN, height: moderateScale(88) },
  heading: {
    marginTop: moderateScale(10),
    color: color.white,
    fontSize: moderateScale(15),
    lineHeight: moderateScale(21),
  },
});
