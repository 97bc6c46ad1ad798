import { memo } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { hideTitle } from '@/account/titles/watchlistAndHidden';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { Touchable, type TouchableProps } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actionDispatch } from '@/context-store/contextStore';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { useStableCallback } from '@/utils/useStableCallback';
import { getTitleId } from '@/utils/title/titleFacts';
import { BlurModal } from '@/components/ui/popup/BlurModal';
import { TitleOptionsMenu } from './TitleOptionsMenu';
import { useOverlayToggles } from '@/components/ui/popup/useOverlayToggles';

type TitleOptionsButtonProps = {
  item: TitleRecord;
  style?: StyleProp<ViewStyle>;
  /** Whether the title is in a list of hidden titles. The menu then offers to unhide it, with `handleUnhide`. */
  unhide?: boolean;
  handleUnhide?: () => void;
  /** Hides the title. Lists that need a different request pass their own function. */
  handleHideAction?: (title: TitleRecord) => unknown;
};

/** A card's three-dot button and its menu. */
export const TitleOptionsButton = memo(function TitleOptionsButton({
  item: title,
  style,
  unhide = false,
  handleUnhide,
  handleHideAction = hideTitle,
}: TitleOptionsButtonProps) {
  const navigation = useAppNavigation();
  const { isShowingEllipsis, toggleEllipsisDisplay } = useOverlayToggles();
  const openMenu = useStableCallback(toggleEllipsisDisplay);

  const showSimilarTitles = () => {
    toggleEllipsisDisplay();
    const { strimzo_id = '', seo_url: seoKey = '', content_type: type = 'movie', name = '' } = title;
    actionDispatch('SIMILAR_TITLE_DATA', { strimzoId: strimzo_id, seoKey, type });
    navigation.push('SimilarMovies', {
      strimzo_id,
      id: getTitleId(title),
      seoKey,
      contentType: type,
      name,
      pageName: SCREENS.SIMILAR_TITLES,
    });
  };
  return (
    <>
      <DotsButton onPress={openMenu} style={style} />
      {isShowingEllipsis && (
        <BlurModal modalVisible isBlur variant="options" handleCloseAction={toggleEllipsisDisplay}>
          <TitleOptionsMenu
            data={title}
            unhide={unhide}
            onPressShare={() => {
              analyticsTracker.trackAppsFlyerEvents('title_shared');
              toggleEllipsisDisplay();
            }}
            onPressHide={() => {
              if (unhide) handleUnhide?.();
              else void handleHideAction(title);
              toggleEllipsisDisplay();
            }}
            onPressSimilarTitle={showSimilarTitles}
          />
        </BlurModal>
      )}
    </>
  );
});

const DotsButton = memo(function DotsButton({ onPress, style }: Pick<TouchableProps, 'onPress' | 'style'>) {
  return (
    <Touchable
      accessibilityLabel="More options"
      hitSlop={10}
      onPress={onPress}
      style={[styles.button, style]}
    >
      <Image source={IMAGES.dots_icon} contentFit="fill" style={styles.dots} />
    </Touchable>
  );
});

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center' },
  dots: { width: moderateScale(16), height: moderateScale(4), opacity: 0.5 },
});
