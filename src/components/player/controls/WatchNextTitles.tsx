import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { corvidApi } from '@/api/corvidApi';
import { Touchable } from '@/components/ui/button/Touchable';
import { Loader } from '@/components/ui/loading/Loader';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import type { TitleRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getFirstServiceName } from '@/utils/title/watchOptions';

const CARD_WIDTH = moderateScale(200);

type WatchNextTitlesProps = {
  /** Suggestions aren't requested until this is true. */
  isEnabled: boolean;
  /** Padding before the first title and after the last one. */
  inset: number;
  onPress: (title: TitleRecord) => void;
};

/** Titles that the user may like, based on what they have watched. */
export function WatchNextTitles({ isEnabled, inset, onPress }: WatchNextTitlesProps) {
  const [titles, setTitles] = useState<TitleRecord[]>();
  const { status } = useLoad(async () => {
    if (!isEnabled) return true;
    const { data: response } = await corvidApi.becauseYouWatched({ page: 1, limit: 15 });
    if (response) setTitles((response.data.rank ?? []).flatMap(({ movie, show }) => movie ?? show ?? []));
    return !!response;
  }, isEnabled);

  if (!titles?.length) {
    return (
      <View style={styles.noTitles}>
        {titles || status === 'failed' ? (
          <AppText text={UI_TEXT.noSuggestionAvailable} style={styles.caption} />
        ) : (
          <Loader size={48} color={color.white} />
        )}
      </View>
    );
  }
  return (
    <FlatList
      horizontal
      data={titles}
      keyExtractor={(_title, index) => `movie-${index}`}
      renderItem={({ item }) => <Suggestion title={item} onPress={() => onPress(item)} />}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={{ gap: moderateScale(16), paddingHorizontal: inset }}
    />
  );
}

function Suggestion({ title, onPress }: { title: TitleRecord; onPress: () => void }) {
  const { name, strimzo_rating, primary_language, backdrops } = title;
  const details = [primary_language?.name, getFirstServiceName(title)].filter(Boolean).join(' • ');
  return (
    <Touchable accessibilityLabel={name} onPress={onPress} style={styles.suggestion}>
      <PosterImage
        source={backdrops?.[0]?.url || undefined}
        width={CARD_WIDTH}
        height={(CARD_WIDTH * 9) / 16}
        borderRadius={moderateScale(8)}
      >
        {!!strimzo_rating && (
          <View style={styles.rating}>
            <AppText text={strimzo_rating} fontStyle="bold" style={styles.ratingText} />
          </View>
        )}
      </PosterImage>
      <AppText text={name} fontStyle="medium" numberOfLines={1} style={styles.name} />
      <AppText text={details} numberOfLines={1} style={styles.caption} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  noTitles: { alignItems: 'center', justifyContent: 'center', height: moderateScale(160) },
  suggestion: { width: CARD_WIDTH },
  rating: {
    position: 'absolute',
    top: moderateScale(6),
    left: moderateScale(6),
    paddingHorizontal: moderateScale(6),
    paddingVertical: moderateScale(2),
    borderRadius: moderateScale(4),
    backgroundColor: color.played,
  },
  ratingText: { color: color.white, fontSize: moderateScale(11) },
  name: { marginTop: moderateScale(8), color: color.white, fontSize: moderateScale(14) },
  caption: { color: color.softText, fontSize: moderateScale(12) },
});
