import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import { Animated, FlatList, StyleSheet, TouchableOpacity, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import { Modal } from '@/platform/Modal';
import { openLink } from '@/platform/links';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { offerLink } from '@/utils/titleOffers';
import { AppText } from '@/components/ui/AppText';
import { PosterImage } from './PosterImage';

export type WatchOptionsSheetHandle = {
  /** Opens the sheet, or changes the list of the open one. */
  show(options: { providers?: WhereToWatchEntry[] }): void;
  /** `then` runs when the sheet is gone. */
  hide(then?: () => void): void;
};

type WatchOptionsSheetProps = {
  ref?: Ref<WatchOptionsSheetHandle>;
  springConfig?: { damping: number; mass: number; stiffness: number };
};

const SPRING = { damping: 22, mass: 0.8, stiffness: 210 };

/** Lists the services where a title can be watched. A screen holds one for all its titles. */
export function WatchOptionsSheet({ ref, springConfig = SPRING }: WatchOptionsSheetProps) {
  const [isShown, setIsShown] = useState(false);
  const [offers, setOffers] = useState<WhereToWatchEntry[]>([]);
  const presence = useRef(new Animated.Value(0)).current;
  const insets = useSafeAreaInsets();

  const spring = (toValue: number) =>
    Animated.spring(presence, { ...springConfig, toValue, useNativeDriver: true });

  const hide = (then?: () => void) =>
    spring(0).start(({ finished }) => {
      if (!finished) return;
      setIsShown(false);
      setOffers([]);
      then?.();
    });

  useImperativeHandle(ref, () => ({
    show({ providers = [] }) {
      setIsShown(true);
      setOffers(providers);
    },
    hide,
  }));

  const translateY = presence.interpolate({ inputRange: [0, 1], outputRange: [Scale.screenHeight, 0] });
  return (
    <Modal
      transparent
      statusBarTranslucent
      visible={isShown}
      animationType="none"
      onShow={() => spring(1).start()}
      onRequestClose={() => hide()}
    >
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, { opacity: presence }]} />
      <View
        style={[
          styles.column,
          {
            paddingTop: insets.top + moderateScale(8),
            paddingBottom: insets.bottom + moderateScale(16),
          },
        ]}
      >
        <Animated.View style={{ opacity: presence }}>
          <TouchableOpacity
            accessibilityRole="button"
            accessibilityLabel="Close"
            hitSlop={12}
            onPress={() => hide()}
            style={styles.close}
          >
            <Image source={IMAGES.closeIcon_black} tintColor={color.white} style={styles.closeIcon} />
          </TouchableOpacity>
        </Animated.View>
        <Animated.View style={[styles.card, { opacity: presence, transform: [{ translateY }] }]}>
          <AppText text={UI_TEXT.watchOptions} fontStyle="bold" style={styles.heading} />
          <FlatList
            data={offers}
            keyExtractor={(_offer, place) => `provider-${place}`}
            renderItem={({ item }) => <Offer offer={item} />}
            ItemSeparatorComponent={Gap}
            showsVerticalScrollIndicator={false}
          />
        </Animated.View>
      </View>
    </Modal>
  );
}

const Gap = () => <View style={styles.gap} />;

function Offer({ offer }: { offer: WhereToWatchEntry }) {
  const link = offerLink(offer);
  return (
    <View style={styles.offer}>
      <PosterImage
        source={offer.provider?.logo_url ?? undefined}
        width={moderateScale(100)}
        height={moderateScale(56.25)}
        borderRadius={moderateScale(8)}
        disabled
      />
      <View style={styles.facts}>
        <AppText text={offer.provider?.name} fontStyle="bold" numberOfLines={1} style={styles.name} />
        <AppText text={offer.price} fontStyle="bold" numberOfLines={1} style={styles.price} />
      </View>
      <TouchableOpacity
        accessibilityRole="button"
        onPress={() => {
          if (link) openLink(link).catch(() => {});
        }}
        style={styles.watch}
      >
        <Image
          source={IMAGES.play_black_icon}
          tintColor={color.white}
          contentFit="contain"
          style={styles.play}
        />
        <AppText text={UI_TEXT.watchNow} fontStyle="medium" style={styles.watchText} />
      </TouchableOpacity>
    </View>
  );
}

const styles = StyleSheet.create({
  backdrop: { backgroundColor: 'rgba(0,0,0,0.85)' },
  column: { flex: 1, justifyContent: 'space-between', paddingHorizontal: moderateScale(12) },
  close: { alignSelf: 'flex-end', justifyContent: 'center', height: moderateScale(45) },
  closeIcon: { width: moderateScale(18), height: moderateScale(18) },
  card: {
    maxHeight: Scale.screenHeight / 2,
    padding: moderateScale(12),
    borderRadius: moderateScale(8),
    backgroundColor: color.white,
  },
  heading: { marginBottom: moderateScale(12), color: color.ink, fontSize: moderateScale(20) },
  gap: { height: moderateScale(10) },
  offer: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: moderateScale(8),
    borderRadius: moderateScale(8),
    backgroundColor: '#EAE9F8',
  },
  facts: { flex: 1, marginHorizontal: moderateScale(10) },
  name: { color: color.ink, fontSize: moderateScale(16) },
  price: { marginTop: moderateScale(2), color: '#6819BF', fontSize: moderateScale(14) },
  watch: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(34),
    paddingHorizontal: moderateScale(10),
    borderRadius: moderateScale(6),
    backgroundColor: '#6819BF',
  },
  play: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(6) },
  watchText: { color: color.white, fontSize: moderateScale(12) },
});
