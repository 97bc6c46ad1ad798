import { memo, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { PosterCaption } from './PosterCaption';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { scaledPosterLayout } from './posterLayout';
import { PosterOverlays, WatchlistCorner } from './PosterOverlays';

type TitlePosterCardProps = {
  showData: TitleRecord;
  /** Address of the poster. */
  source: string;
  /** Name, kind and services under the poster. Without them, screen readers go by the texts beside the card. */
  showDetails?: boolean;
  /** The server's name of the row, which decides on sizes and overlays. */
  section?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  WatchListButton?: ReactNode;
};

/** A title as a poster. What a press does is up to the screen. */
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
  const { poster, ...box } = scaledPosterLayout(section, routeName);
  const picture = (
    <View style={{ width: poster.width }}>
      <PosterImage {...poster} source={source} placeholderSize={styles.placeholder} isOpaque />
      <PosterOverlays title={title} section={section} />
    </View>
  );
  const place = [styles.card, box, style];
  if (!showDetails)
    return (
      <Touchable isShortcut aria-hidden onPress={onPress} style={[place, styles.alone]}>
        {picture}
      </Touchable>
    );
  return (
    <View style={place}>
      <Touchable onPress={onPress} style={styles.words}>
        <PosterCaption title={title} section={section} />
        {picture}
      </Touchable>
      <WatchlistCorner poster={poster} section={section} routeName={routeName} button={WatchListButton} />
    </View>
  );
});

const styles = StyleSheet.create({
  card: { marginBottom: moderateScale(10) },
  alone: { alignSelf: 'flex-start' },
  // Screen readers begin with the name, not with what lies on the picture above it.
  words: { flexGrow: 1, flexDirection: 'column-reverse', justifyContent: 'flex-end' },
  placeholder: { width: moderateScale(56), height: moderateScale(85) },
});
