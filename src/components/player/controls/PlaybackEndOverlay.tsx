import { memo, useEffect, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { announce } from '@/platform/screenReader';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { NextEpisodeButton } from './NextEpisodeButton';
import { PlayerIconButton } from './PlayerIconButton';
import { WatchNextTitles } from './WatchNextTitles';

type PlaybackEndOverlayProps = {
  isOpen: boolean;
  title?: string;
  /** Language and service, such as "Tamil • Sun NXT". */
  info?: string;
  isMovie: boolean;
  /** Lengthens the countdown, for screen reader and keyboard users. */
  needsMoreTime: boolean;
  onClose: () => void;
  onReplay: () => void;
  /** Called on a tap, and at the end of the countdown. */
  onNextEpisode: () => void;
  /** Called when the user taps a suggestion, which may also be a series. */
  onPressMovie: (title: TitleRecord) => void;
};

const SLIDE_DURATION = 250;
const OVERLAY_LABEL = 'What to watch next';

/** Slides over the player when a film or episode ends, and suggests what to watch next. */
export const PlaybackEndOverlay = memo(function PlaybackEndOverlay(props: PlaybackEndOverlayProps) {
  const { isOpen, title = '', info, isMovie, needsMoreTime } = props;
  const { onClose, onReplay, onNextEpisode, onPressMovie } = props;
  const [visibility] = useState(() => new Animated.Value(0));
  const [hasSlidIn, setHasSlidIn] = useState(false);
  const { top, bottom, left, right } = useSafeAreaInsets();

  useEffect(() => {
    if (isOpen) announce(OVERLAY_LABEL);
  }, [isOpen]);

  useEffect(() => {
    Animated.timing(visibility, {
      toValue: isOpen ? 1 : 0,
      duration: SLIDE_DURATION,
      useNativeDriver: true,
    }).start(({ finished }) => finished && setHasSlidIn(isOpen));
  }, [isOpen, visibility]);

  if (!isOpen && !hasSlidIn) return null;
  const translateY = visibility.interpolate({ inputRange: [0, 1], outputRange: [Scale.screenHeight, 0] });
  const replayText = isMovie ? UI_TEXT.watchAgain : UI_TEXT.repeatEpisode;
  return (
    <Animated.View
      accessibilityLabel={OVERLAY_LABEL}
      role="region"
      style={[StyleSheet.absoluteFill, styles.panel, { opacity: visibility, transform: [{ translateY }] }]}
    >
      <ScrollView
        contentContainerStyle={{
          gap: moderateScale(18),
          paddingTop: top + moderateScale(16),
          paddingBottom: bottom + moderateScale(16),
        }}
      >
        <View style={[styles.topRow, { paddingLeft: left + SIDE_MARGIN, paddingRight: right + SIDE_MARGIN }]}>
          <View style={styles.titleCard}>
            <View style={styles.details}>
              {/* For series, drop the episode's name after the hyphen. */}
              <AppText
                text={isMovie ? title : title.split('-')[0]}
                fontStyle="bold"
                numberOfLines={1}
                style={styles.title}
              />
              <AppText text={info} numberOfLines={1} style={styles.info} />
            </View>
            <Touchable onPress={onReplay} style={styles.replayButton}>
              <Image source={IMAGES.ic_replay_player} style={styles.replayIcon} />
              <AppText text={replayText} fontStyle="medium" style={styles.replayText} />
            </Touchable>
          </View>
          <View style={styles.nextEpisode}>
            {isOpen && hasSlidIn && !isMovie && (
              <NextEpisodeButton countdown={needsMoreTime ? 30_000 : 5000} onPress={onNextEpisode} />
            )}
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
          style={[styles.heading, { marginLeft: left + SIDE_MARGIN }]}
        />
        <WatchNextTitles isEnabled={hasSlidIn} inset={left + SIDE_MARGIN} onPress={onPressMovie} />
      </ScrollView>
    </Animated.View>
  );
});

const SIDE_MARGIN = moderateScale(16);

const styles = StyleSheet.create({
  panel: { backgroundColor: color.background },
  topRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(16) },
  titleCard: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: moderateScale(12),
    padding: moderateScale(12),
    borderRadius: moderateScale(10),
    backgroundColor: withOpacity(color.white, 0.1),
  },
  // In a portrait window, the button wraps below the text.
  details: { flexGrow: 1, flexShrink: 1, flexBasis: moderateScale(120), gap: moderateScale(2) },
  title: { color: color.white, fontSize: moderateScale(16) },
  info: { color: color.softText, fontSize: moderateScale(12) },
  replayButton: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(8),
    height: moderateScale(35),
  },
  replayIcon: { width: moderateScale(20), height: moderateScale(20) },
  replayText: { color: color.white, fontSize: moderateScale(13) },
  nextEpisode: { minHeight: moderateScale(35) },
  heading: { color: color.white, fontSize: moderateScale(16) },
});
