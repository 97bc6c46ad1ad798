import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import { openLink } from '@/platform/links';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { logIfBug } from '@/utils/caughtErrors';
import { getWatchOptionLink } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { SpringSheet, type SpringSheetHandle } from '@/components/ui/popup/SpringSheet';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { getPriceLabel } from './getPriceLabel';

export type WatchOptionsSheetHandle = {
  /** Opens the sheet, or replaces the list if it is already open. */
  show(options: { providers?: WhereToWatchEntry[] }): void;
  /** Closes the sheet, and then calls `onHidden`. */
  hide(onHidden?: () => void): void;
};

const SPRING = { damping: 22, mass: 0.8, stiffness: 210 };

/** Lists the services where users can watch a title. Each screen has one sheet for all its titles. */
export function WatchOptionsSheet({ ref }: { ref?: Ref<WatchOptionsSheetHandle> }) {
  const sheet = useRef<SpringSheetHandle>(null);
  const [watchOptions, setWatchOptions] = useState<WhereToWatchEntry[]>([]);

  const hide = (onHidden?: () => void) =>
    sheet.current?.hide(() => {
      setWatchOptions([]);
      onHidden?.();
    });

  useImperativeHandle(ref, () => ({
    show({ providers = [] }) {
      setWatchOptions(providers);
      sheet.current?.show();
    },
    hide,
  }));

  return (
    <SpringSheet ref={sheet} springConfig={SPRING} onBackKey={() => hide()} onPressClose={() => hide()}>
      <AppText text={UI_TEXT.watchOptions} heading="section" fontStyle="bold" style={styles.heading} />
      <FlatList
        data={watchOptions}
        keyExtractor={(_watchOption, index) => `provider-${index}`}
        renderItem={({ item }) => <WatchOptionRow watchOption={item} />}
        ItemSeparatorComponent={Gap}
        showsVerticalScrollIndicator={false}
      />
    </SpringSheet>
  );
}

const Gap = () => <View style={styles.gap} />;

function WatchOptionRow({ watchOption }: { watchOption: WhereToWatchEntry }) {
  const { name = '' } = watchOption.provider ?? {};
  const price = getPriceLabel(watchOption);
  const link = getWatchOptionLink(watchOption);
  /** Whether a word has turned out to be too long for the space beside the button. */
  const [isButtonBelowText, setIsButtonBelowText] = useState(false);
  const getTextProps = (text: string) => ({
    text,
    numberOfLines: 2,
    onTextLayout: (lines: string[]) => hasBrokenWord(lines, text) && setIsButtonBelowText(true),
  });
  const button = !!link && (
    <Touchable
      accessibilityLabel={[UI_TEXT.watchNow, name, price].filter(Boolean).join(', ')}
      onPress={() => openLink(link).catch(logIfBug)}
      style={[styles.watchButton, isButtonBelowText && styles.watchButtonBelowText]}
    >
      <Image
        source={IMAGES.play_black_icon}
        tintColor={color.white}
        contentFit="contain"
        style={styles.playIcon}
      />
      <AppText text={UI_TEXT.watchNow} fontStyle="medium" style={styles.watchText} />
    </Touchable>
  );
  return (
    <View style={styles.watchOption}>
      <PosterImage
        source={watchOption.provider?.logo_url ?? undefined}
        width={moderateScale(100)}
        height={moderateScale(56.25)}
        borderRadius={moderateScale(8)}
      />
      <View style={styles.textColumn}>
        <AppText {...getTextProps(name)} fontStyle="bold" style={styles.name} />
        <AppText {...getTextProps(price)} fontStyle="bold" style={styles.price} />
        {isButtonBelowText && button}
      </View>
      {!isButtonBelowText && button}
    </View>
  );
}

function hasBrokenWord(lines: string[], text: string): boolean {
  const words = text.split(/\s+/);
  return lines.flatMap((line) => line.trim().split(/\s+/)).some((word) => !words.includes(word));
}

const styles = StyleSheet.create({
  heading: { marginBottom: moderateScale(12), color: color.black, fontSize: moderateScale(20) },
  gap: { height: moderateScale(10) },
  watchOption: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: moderateScale(8),
    borderRadius: moderateScale(8),
    backgroundColor: color.blockOnWhite,
  },
  textColumn: { flex: 1, marginHorizontal: moderateScale(10) },
  name: { color: color.black, fontSize: moderateScale(16) },
  price: { marginTop: moderateScale(2), color: color.activeOnWhite, fontSize: moderateScale(14) },
  watchButton: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(34),
    paddingHorizontal: moderateScale(10),
    borderRadius: moderateScale(6),
    backgroundColor: color.activeOnWhite,
  },
  watchButtonBelowText: { alignSelf: 'flex-start', marginTop: moderateScale(6) },
  playIcon: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(6) },
  watchText: { color: color.white, fontSize: moderateScale(12) },
});
