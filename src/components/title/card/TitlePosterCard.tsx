import { memo, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { PosterCaption } from './PosterCaption';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { scaledPosterLayout } from './posterLayout';
import { PosterOverlays } from './PosterOverlays';

type TitlePosterCardProps = {
  showData?: TitleRecord;
  /** Address of the poster. */
  source?: string;
  /** Name, kind and services under the poster. */
  showDetails?: boolean;
  /** The server's name of the row, which decides on sizes and overlays. */
  section?: string;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  WatchListButton?: ReactNode;
};

const NO_TITLE: TitleRecord = {};

/** A title as a poster. What a press does is up to the screen. */
export const TitlePosterCard = memo(function TitlePosterCard({
  showData: title = NO_TITLE,
  source,
  showDetails = false,
  section = 'xyz',
  onPress,
  style,
  WatchListButton,
}: TitlePosterCardProps) {
  const { name: routeName } = useRoute();
  const { poster, ...box } = scaledPosterLayout(section, routeName);
  const picture = (
    <>
      <PosterImage
        {...poster}
        source={source}
        onPress={onPress}
        accessibilityLabel={title.name}
        placeholderSize={styles.placeholder}
        isOpaque
      />
      <PosterOverlays
        title={title}
        section={section}
        routeName={routeName}
        watchlistButton={WatchListButton}
      />
    </>
  );
  const place = [styles.card, box, style];
  // Alone, the picture itself is the whole place to tap.
  if (!showDetails) return <View style={place}>{picture}</View>;
  return (
    <Touchable isShortcut onPress={onPress} style={place}>
      <View style={{ width: poster.width }}>{picture}</View>
      <PosterCaption title={title} section={section} />
    </Touchable>
  );
});

const styles = StyleSheet.create({
  card: { marginBottom: moderateScale(10) },
  placeholder: { width: moderateScale(56), height: moderateScale(85) },
});
