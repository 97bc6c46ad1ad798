import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { GradientView } from '@/components/ui/image/GradientView';

/** The poster of a liked or hidden title, with a gradient that darkens its lower half. */
export const ProfileTitleTile = memo(function ProfileTitleTile({ source }: { source: string }) {
  return (
    <PosterImage source={source} width={moderateScale(88)} height={moderateScale(130)}>
      <GradientView colors={GRADIENT_COLORS} style={styles.shade} />
    </PosterImage>
  );
});

const GRADIENT_COLORS = [withOpacity(color.card, 0), withOpacity(color.card, 0.75)] as const;

const styles = StyleSheet.create({
  shade: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: '50%',
    borderBottomLeftRadius: 10,
    borderBottomRightRadius: 10,
  },
});
