import { useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { BlurView } from 'expo-blur';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppButton } from '@/components/ui/button/AppButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Loader } from '@/components/ui/loading/Loader';
import { onBackKey } from '@/platform/backKey';
import { cast, type CastReceiver } from '@/platform/video/cast';
import { Image } from '@/platform/Image';
import { lockPortrait } from '@/platform/orientation';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { PlayerIconButton } from './PlayerIconButton';
import { useCastState } from '../useCasting';

/** In milliseconds. If the phone hasn't found a TV by then, the panel says so. TVs found later still appear. */
const SEARCH_DURATION = 3000;
const SAME_NETWORK_HINT = 'The devices should be connected to same wifi network';

/** Covers the video with a list of TVs on the network, or with the playback progress on the connected TV. */
export function CastingPanel({ onClose }: { onClose: () => void }) {
  const { connectedReceiver, receivers } = useCastState();
  const insets = useSafeAreaInsets();
  const tvs = receivers.filter(({ capabilities }) => capabilities.includes('VideoOut'));

  useEffect(
    () =>
      onBackKey(() => {
        onClose();
        return true;
      }),
    [onClose],
  );

  return (
    <View accessibilityViewIsModal style={StyleSheet.absoluteFill}>
      <BlurView tint="dark" intensity={60} style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, styles.dimming]} />
      <View style={styles.body}>
        {connectedReceiver ? (
          <ConnectedTv tv={connectedReceiver} />
        ) : tvs.length ? (
          <TvList tvs={tvs} />
        ) : (
          <TvSearch />
        )}
      </View>
      <PlayerIconButton
        icon={IMAGES.close_white}
        label="Close"
        size={moderateScale(20)}
        onPress={onClose}
        style={[
          styles.closeButton,
          { top: insets.top + moderateScale(12), right: insets.right + moderateScale(16) },
        ]}
      />
    </View>
  );
}

function ConnectedTv({ tv }: { tv: CastReceiver }) {
  const [playedFraction, setPlayedFraction] = useState(0);
  useEffect(
    () => cast.onProgress((position, duration) => setPlayedFraction(duration ? position / duration : 0)),
    [],
  );
  // Both buttons disconnect, because `cast` can't stop the video without disconnecting.
  const disconnect = () => void cast.disconnect();
  return (
    <View style={styles.content}>
      <Image source={IMAGES.tv} style={styles.largeIcon} />
      <AppText text={tv.friendlyName} fontStyle="bold" style={styles.heading} />
      <View style={styles.progressRow}>
        <Image source={IMAGES.volumeImage} style={styles.icon} />
        <View
          accessible
          accessibilityRole="progressbar"
          accessibilityLabel="Played on TV"
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={Math.round(playedFraction * 100)}
          style={styles.progressTrack}
        >
          <View style={[styles.progressFill, { width: `${Math.round(playedFraction * 100)}%` }]} />
        </View>
      </View>
      <View style={styles.buttons}>
        <AppButton
          text="Stop Screen Cast"
          onClick={disconnect}
          textStyle={styles.buttonText}
          buttonStyle={styles.button}
        />
        <AppButton
          text="Disconnect TV"
          onClick={disconnect}
          textStyle={styles.buttonText}
          buttonStyle={styles.button}
        />
      </View>
    </View>
  );
}

function TvList({ tvs }: { tvs: CastReceiver[] }) {
  const navigation = useAppNavigation();
  const openTvActivation = () => {
    lockPortrait();
    navigation.navigate('TVLogin');
  };
  return (
    <View style={styles.content}>
      <View style={styles.headingRow}>
        <Image source={IMAGES.chromeCast} style={styles.icon} />
        <AppText text="Cast Screen to" heading="section" fontStyle="bold" style={styles.heading} />
      </View>
      {tvs.map(({ deviceId, friendlyName }) => (
        <Row
          key={deviceId}
          icon={IMAGES.tv}
          text={friendlyName}
          onPress={() => void cast.connect(deviceId)}
        />
      ))}
      <Row icon={IMAGES.activateTvCast} text="Activate Strimzo app on TV" onPress={openTvActivation} />
    </View>
  );
}

type RowProps = { icon: ImageSourcePropType; text: string; onPress: () => void };

const Row = ({ icon, text, onPress }: RowProps): ReactNode => (
  <Touchable onPress={onPress} style={styles.row}>
    <Image source={icon} style={styles.icon} />
    <AppText text={text} fontStyle="medium" numberOfLines={1} style={styles.rowText} />
    <Image source={IMAGES.rightNewArrow} style={styles.arrow} />
  </Touchable>
);

function TvSearch() {
  const [isSearching, setIsSearching] = useState(true);
  useEffect(() => {
    if (!isSearching) return;
    const timer = setTimeout(() => setIsSearching(false), SEARCH_DURATION);
    return () => clearTimeout(timer);
  }, [isSearching]);

  return (
    <View style={styles.content}>
      {isSearching ? (
        <Loader color={color.white} />
      ) : (
        <Image source={IMAGES.warningStatus} style={styles.largeIcon} />
      )}
      <AppText
        text={isSearching ? 'Searching device to cast..' : 'No device found !'}
        fontStyle="bold"
        style={styles.heading}
      />
      <AppText text={SAME_NETWORK_HINT} style={styles.hint} />
      {!isSearching && (
        <AppButton
          text="Try Again"
          onClick={() => setIsSearching(true)}
          textStyle={styles.buttonText}
          buttonStyle={styles.button}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  dimming: { backgroundColor: withOpacity(color.black, 0.2) },
  body: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  closeButton: { position: 'absolute' },
  content: { alignItems: 'center', gap: moderateScale(14), width: moderateScale(340), maxWidth: '90%' },
  headingRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(10) },
  heading: { color: color.white, fontSize: moderateScale(18) },
  hint: { color: color.softText, fontSize: moderateScale(13), textAlign: 'center' },
  icon: { width: moderateScale(22), height: moderateScale(22) },
  largeIcon: { width: moderateScale(44), height: moderateScale(44) },
  arrow: { width: moderateScale(10), height: moderateScale(10) },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(12),
    alignSelf: 'stretch',
    height: moderateScale(48),
    paddingHorizontal: moderateScale(14),
    borderRadius: moderateScale(10),
    backgroundColor: withOpacity(color.white, 0.12),
  },
  rowText: { flex: 1, color: color.white, fontSize: moderateScale(15) },
  progressRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(12), alignSelf: 'stretch' },
  progressTrack: {
    flex: 1,
    height: 4,
    borderRadius: 2,
    overflow: 'hidden',
    backgroundColor: withOpacity(color.white, 0.3),
  },
  progressFill: { height: '100%', backgroundColor: color.played },
  buttons: { flexDirection: 'row', gap: moderateScale(12) },
  button: { height: moderateScale(42), backgroundColor: withOpacity(color.white, 0.16) },
  buttonText: { color: color.white, fontSize: moderateScale(14) },
});
