import { memo, useEffect, useRef, useState } from 'react';
import { Animated, Easing, FlatList, ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { corvidApi } from '@/api/corvidApi';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import { Loader } from '@/components/ui/loading/Loader';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { PlayerIconButton } from './PlayerIconButton';

type PlaybackEndOverlayProps = {
  isShown: boolean;
  title?: string;
  /** Language and service, such as "Tamil • Sun NXT". */
  info?: string;
  isMovie: boolean;
  onClose: () => void;
  onRepeat: () => void;
  /** A press, or the end of the countdown. */
  onNextEpisode: () => void;
  onPressMovie: (title: TitleRecord) => void;
};

const SLIDE = 250;
const COUNTDOWN = 5000;

/** Slides over the player when a title has played to its end, and says what to watch next. */
export const PlaybackEndOverlay = memo(function PlaybackEndOverlay(panel: PlaybackEndOverlayProps) {
  const { isShown, title = '', info, isMovie, onClose, onRepeat, onNextEpisode, onPressMovie } = panel;
  const [presence] = useState(() => new Animated.Value(0));
  const [isInPlace, setInPlace] = useState(false);
  const { top, bottom, left, right } = useSafeAreaInsets();

  useEffect(() => {
    Animated.timing(presence, { toValue: isShown ? 1 : 0, duration: SLIDE, useNativeDriver: true }).start(
      ({ finished }) => finished && setInPlace(isShown),
    );
  }, [isShown, presence]);

  if (!isShown && !isInPlace) return null;
  const translateY = presence.interpolate({ inputRange: [0, 1], outputRange: [Scale.screenHeight, 0] });
  const repeatText = isMovie ? UI_TEXT.watchAgain : UI_TEXT.repeatEpisode;
  return (
    <Animated.View
      accessibilityLabel="What to watch next"
      role="region"
      style={[StyleSheet.absoluteFill, styles.panel, { opacity: presence, transform: [{ translateY }] }]}
    >
      <ScrollView
        contentContainerStyle={{
          gap: moderateScale(18),
          paddingTop: top + moderateScale(16),
          paddingBottom: bottom + moderateScale(16),
        }}
      >
        <View style={[styles.topRow, { paddingLeft: left + MARGIN, paddingRight: right + MARGIN }]}>
          <View style={styles.card}>
            <View style={styles.facts}>
              {/* A series' name is followed by the episode's. */}
              <AppText
                text={isMovie ? title : title.split('-')[0]}
                fontStyle="bold"
                numberOfLines={1}
                style={styles.title}
              />
              <AppText text={info} numberOfLines={1} style={styles.info} />
            </View>
            <TouchableOpacity accessibilityRole="button" onPress={onRepeat} style={styles.repeat}>
              <Image source={IMAGES.ic_replay_player} style={styles.repeatIcon} />
              <AppText text={repeatText} fontStyle="medium" style={styles.buttonText} />
            </TouchableOpacity>
          </View>
          <View style={styles.nextPlace}>
            {isShown && isInPlace && !isMovie && <NextEpisodeButton onPress={onNextEpisode} />}
          </View>
          <PlayerIconButton
            icon={IMAGES.close_white}
            label="Close"
            size={moderateScale(20)}
            onPress={onClose}
          />
        </View>
        <AppText
          text={UI_TEXT.youMayWantToWatch}
          fontStyle="bold"
          style={[styles.heading, { marginLeft: left + MARGIN }]}
        />
        <Suggestions isWanted={isInPlace} inset={left + MARGIN} onPress={onPressMovie} />
      </ScrollView>
    </Animated.View>
  );
});

/** Fills up while it counts down, and then goes on by itself. */
function NextEpisodeButton({ onPress }: { onPress: () => void }) {
  const [fill] = useState(() => new Animated.Value(0));
  const next = useRef(onPress);
  useEffect(() => {
    next.current = onPress;
  });
  useEffect(() => {
    const countdown = Animated.timing(fill, {
      toValue: 1,
      duration: COUNTDOWN,
      easing: Easing.linear,
      useNativeDriver: true,
    });
    countdown.start(({ finished }) => finished && next.current());
    return () => countdown.stop();
  }, [fill]);
  const translateX = fill.interpolate({ inputRange: [0, 1], outputRange: [-NEXT_WIDTH, 0] });
  return (
    <TouchableOpacity accessibilityRole="button" onPress={onPress} style={styles.next}>
      <Animated.View style={[styles.fill, { transform: [{ translateX }] }]} />
      <AppText text={UI_TEXT.nextEpisode} fontStyle="bold" style={styles.buttonText} />
    </TouchableOpacity>
  );
}

type SuggestionsProps = { isWanted: boolean; inset: number; onPress: (title: TitleRecord) => void };

function Suggestions({ isWanted, inset, onPress }: SuggestionsProps) {
  const [titles, setTitles] = useState<TitleRecord[]>();
  useEffect(() => {
    if (!isWanted) return;
    let isCurrent = true;
    void corvidApi.becauseYouWatched({ page: 1, limit: 15 }).then(({ data }) => {
      const rows = data?.data?.rank ?? [];
      if (isCurrent) setTitles(rows.flatMap(({ movie, show }) => movie ?? show ?? []));
    });
    return () => {
      isCurrent = false;
    };
  }, [isWanted]);

  if (!titles?.length) {
    return (
      <View style={styles.noTitles}>
        {titles ? (
          <AppText text={UI_TEXT.noSuggestionAvailable} style={styles.info} />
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
      keyExtractor={(_title, place) => `movie-${place}`}
      renderItem={({ item }) => <Suggestion title={item} onPress={() => onPress(item)} />}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={{ gap: moderateScale(16), paddingHorizontal: inset }}
    />
  );
}

function Suggestion({ title, onPress }: { title: TitleRecord; onPress: () => void }) {
  const { name, strimzo_rating, primary_language, where_to_watch, backdrops } = title;
  const facts = [primary_language?.name, where_to_watch?.[0]?.provider?.name].filter(Boolean).join(' • ');
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={name}
      onPress={onPress}
      style={styles.suggestion}
    >
      <PosterImage
        source={backdrops?.[0]?.url || undefined}
        width={CARD_WIDTH}
        height={(CARD_WIDTH * 9) / 16}
        borderRadius={moderateScale(8)}
        disabled
      >
        {!!strimzo_rating && (
          <View style={styles.rating}>
            <AppText text={strimzo_rating} fontStyle="bold" style={styles.ratingText} />
          </View>
        )}
      </PosterImage>
      <AppText text={name} fontStyle="medium" numberOfLines={1} style={styles.name} />
      <AppText text={facts} numberOfLines={1} style={styles.info} />
    </TouchableOpacity>
  );
}

const MARGIN = moderateScale(16);
const NEXT_WIDTH = moderateScale(120);
const CARD_WIDTH = moderateScale(200);

const styles = StyleSheet.create({
  panel: { backgroundColor: color.background },
  topRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(16) },
  card: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: moderateScale(12),
    padding: moderateScale(12),
    borderRadius: moderateScale(10),
    backgroundColor: 'rgba(255,255,255,0.1)',
  },
  // On a window that stands upright, the button goes below the texts.
  facts: { flexGrow: 1, flexShrink: 1, flexBasis: moderateScale(120), gap: moderateScale(2) },
  title: { color: color.white, fontSize: moderateScale(16) },
  info: { color: color.softText, fontSize: moderateScale(12) },
  repeat: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(8), height: moderateScale(35) },
  repeatIcon: { width: moderateScale(20), height: moderateScale(20) },
  buttonText: { color: color.white, fontSize: moderateScale(13) },
  nextPlace: { minHeight: moderateScale(35) },
  next: {
    alignItems: 'center',
    justifyContent: 'center',
    width: NEXT_WIDTH,
    height: moderateScale(35),
    borderWidth: 1,
    borderColor: color.white,
    borderRadius: moderateScale(6),
    overflow: 'hidden',
  },
  fill: { ...StyleSheet.absoluteFill, backgroundColor: color.played },
  heading: { color: color.white, fontSize: moderateScale(16) },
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
});
