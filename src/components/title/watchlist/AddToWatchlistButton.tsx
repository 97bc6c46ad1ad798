import { memo, useMemo } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import type { ImageStyle } from 'expo-image';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, verticalScale } from '@/theme/scale';
import { useStableCallback } from '@/utils/useStableCallback';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { BlurModal } from '@/components/ui/popup/BlurModal';
import { Loader } from '@/components/ui/loading/Loader';
import { useWatchlistButton } from './useWatchlistButton';
import { WatchlistSignInPrompt } from './WatchlistSignInPrompt';

type AddToWatchlistButtonProps = {
  item: TitleRecord;
  /** "carousalButton" in the carousel on Home. Elsewhere, a variant of `ActionIconButton`, such as "foru". */
  buttonName: string;
  imageStyle?: StyleProp<ImageStyle>;
  buttonWrapperStyle?: StyleProp<ViewStyle>;
  /** Both are for analytics: the section of the page, and `timeSection` for the week in the streaming calendar. */
  section?: string;
  timeSection?: string;
  /** Called with the title as it was before the tap. */
  onPress?: (title: TitleRecord) => void;
};

export const AddToWatchlistButton = memo(function AddToWatchlistButton({
  item: title,
  buttonName,
  imageStyle,
  buttonWrapperStyle,
  section = '',
  timeSection,
  onPress,
}: AddToWatchlistButtonProps) {
  const { isOnWatchlist, isWaiting, toggle, prompt } = useWatchlistButton(title, { section, timeSection });

  const handlePress = useStableCallback(() => {
    if (isWaiting) return;
    const titleBeforeTap = { ...title, addedToWatchList: isOnWatchlist };
    void toggle();
    onPress?.(titleBeforeTap);
  });
  const buttonStyle = useMemo(
    () => [
      styles.button,
      BUTTON_STYLES[buttonName] ?? styles.smallButton,
      isOnWatchlist && styles.activeBorder,
      buttonName === 'infoWatchlist' && styles.borderOnWhite,
      buttonWrapperStyle,
    ],
    [buttonName, isOnWatchlist, buttonWrapperStyle],
  );
  return (
    <>
      {buttonName === 'carousalButton' ? (
        <Touchable
          accessibilityLabel={isOnWatchlist ? 'Remove from watchlist' : 'Add to watchlist'}
          hitSlop={5}
          onPress={handlePress}
          style={styles.carouselButton}
        >
          {isWaiting ? (
            <Loader size={14} color={color.white} />
          ) : (
            <Image
              source={isOnWatchlist ? IMAGES.tick_icon : IMAGES.addTowatchlist}
              tintColor={isOnWatchlist ? color.activeText : color.white}
              contentFit="contain"
              style={styles.carouselIcon}
            />
          )}
        </Touchable>
      ) : (
        <ActionIconButton
          buttonName={buttonName}
          source={isOnWatchlist ? IMAGES.actTi : IMAGES.addTowatchlist}
          isOn={isOnWatchlist}
          imageStyle={imageStyle}
          onPress={handlePress}
          style={buttonStyle}
        />
      )}
      {prompt.isVisible && (
        <BlurModal modalVisible variant="tall" handleCloseAction={prompt.close}>
          <WatchlistSignInPrompt isFirstReminder={prompt.isFirstReminder} hideModal={prompt.close} />
        </BlurModal>
      )}
    </>
  );
});

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 0.8,
    borderRadius: moderateScale(5),
    borderColor: color.faintBorder,
  },
  smallButton: { width: moderateScale(30), height: moderateScale(30) },
  captionedButton: { minWidth: moderateScale(60), minHeight: verticalScale(50) },
  mediumButton: { width: moderateScale(35), height: moderateScale(35) },
  activeBorder: { borderColor: color.accent },
  borderOnWhite: { borderColor: color.activeOnWhite },
  carouselButton: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(35),
    height: moderateScale(35),
    borderRadius: moderateScale(5),
    backgroundColor: withOpacity(color.white, 0.2),
  },
  carouselIcon: { width: moderateScale(14), height: moderateScale(14) },
});

const BUTTON_STYLES: Record<string, ViewStyle | undefined> = {
  watchListButton: styles.captionedButton,
  watchlistOnWhite: styles.captionedButton,
  infoWatchlist: styles.mediumButton,
};
