import { memo, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { PosterCaption } from './PosterCaption';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { getScaledCardLayout } from './cardLayout';
import { PosterOverlays, WatchlistCorner } from './PosterOverlays';

type TitlePosterCardProps = {
  showData: TitleRecord;
  /** The poster's URL. */
  source: string;
  /**
   * Shows the name, type and services under the poster. Without them, screen readers skip the poster and read the text
   * next to it.
   */
  showDetails?: boolean;
  /** The row's key, which determines sizes and overlays. The default matches no row. */
  section?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  WatchListButton?: ReactNode;
};

export const TitlePosterCard = memo(function TitlePosterCard({
  showData: title,
  source,
  showDetails = false,
  section = 'xyz',
  onPress,
  style,
  WatchListButton,
}: TitlePosterCardProps) {
  const { name: routeName } = useRoute();
  const { poster, ...cardLayout } = getScaledCardLayout(section, routeName);
  const posterWithOverlays = (
    <View style={{ width: poster.width }}>
      <PosterImage {...poster} source={source} placeholderSize={styles.placeholder} keepsPlaceholder />
      <PosterOverlays title={title} section={section} />
    </View>
  );
  const cardStyle = [styles.card, cardLayout, style];
  if (!showDetails)
    return (
      <Touchable isExtraTouchArea aria-hidden onPress={onPress} style={[cardStyle, styles.posterOnly]}>
        {posterWithOverlays}
      </Touchable>
    );
  return (
    <View style={cardStyle}>
      <Touchable onPress={onPress} style={styles.posterAndCaption}>
        <PosterCaption title={title} section={section} />
        {posterWithOverlays}
      </Touchable>
      <WatchlistCorner poster={poster} section={section} routeName={routeName} button={WatchListButton} />
    </View>
  );
});

const styles = StyleSheet.create({
  card: { marginBottom: moderateScale(10) },
  posterOnly: { alignSelf: 'flex-start' },
  // The caption comes first for screen readers, and the reversed column draws it below the poster.
  posterAndCaption: { flexGrow: 1, flexDirection: 'column-reverse', justifyContent: 'flex-end' },
  placeholder: { width: moderateScale(56), height: moderateScale(85) },
});
