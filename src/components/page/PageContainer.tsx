import { useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import {
  ScrollView,
  StyleSheet,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { schedulePositionChecks } from '@/components/ui/scroll/useWindowRectListener';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { BaseContainer } from './BaseContainer';
import type { ScreenFrameProps } from './ScreenFrame';
import { HeaderSkeleton } from './header/HeaderSkeleton';
import { HEADER_HEIGHT, ScreenHeader, type ScreenHeaderProps } from './header/ScreenHeader';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;
export type PageContainerHandle = { scrollToTop(): void };

/** Props for a page's own list, so that the header reacts to its scrolling and doesn't cover it. */
type CustomListProps = { onScroll: (event: ScrollEvent) => void; paddingTop: number };

type PageContainerProps = Pick<ScreenHeaderProps, 'title' | 'translucent' | 'textTransform'> &
  Pick<ScreenFrameProps, 'edges' | 'hasOfflineBanner'> & {
    ref?: Ref<PageContainerHandle>;
    /** The content scrolls, unless `removeScrollView` is set or this is a function that renders its own list. */
    children?: ReactNode | ((list: CustomListProps) => ReactNode);
    hideHeader?: boolean;
    /** Lets the content start at the very top, under a translucent header. */
    removePadding?: boolean;
    /** While false, a placeholder replaces the header. */
    isDataLoaded?: boolean;
    /** Adds a share button to the header. */
    handleShare?: () => void;
    scrollEnabled?: boolean;
    containerStyle?: StyleProp<ViewStyle>;
    removeScrollView?: boolean;
    handleScroll?: (event: ScrollEvent) => void;
    /**
     * Called when the user scrolls near the end. While they stay there, it's only called again after the content's
     * height has changed. Use this instead of a `FlatList`'s `onEndReached`, which misses users who get there before
     * the list has rendered its last row.
     */
    onNearEnd?: () => void;
  };

/** How far the user must scroll before the header blurs the content under it. */
const HEADER_BLUR_SCROLL_DISTANCE = moderateScale(10);
/**
 * The user is near the end when at most this many screens of content are left, including the visible one. Keep this
 * low: even in a short list, users must be able to scroll away from the end and back, which calls `onNearEnd` again.
 */
const NEAR_END_THRESHOLD = 1.2;

/** The frame of an inner page: background, header and scrolling content. */
export function PageContainer({
  ref,
  children,
  title,
  translucent = false,
  hideHeader = false,
  removePadding = false,
  isDataLoaded = true,
  textTransform,
  handleShare,
  edges,
  hasOfflineBanner,
  scrollEnabled = true,
  containerStyle,
  removeScrollView = false,
  handleScroll,
  onNearEnd,
}: PageContainerProps) {
  const [isScrolled, setIsScrolled] = useState(false);
  const scrollView = useRef<ScrollView>(null);
  /** The content's height if the last scroll event was near the end, otherwise 0. */
  const heightAtEnd = useRef(0);

  useImperativeHandle(ref, () => ({
    scrollToTop: () => scrollView.current?.scrollTo({ y: 0, animated: true }),
  }));

  const onScroll = (event: ScrollEvent) => {
    const { layoutMeasurement, contentOffset, contentSize } = event.nativeEvent;
    setIsScrolled(contentOffset.y > HEADER_BLUR_SCROLL_DISTANCE);
    schedulePositionChecks();
    handleScroll?.(event);
    const isNearEnd = contentSize.height - contentOffset.y <= layoutMeasurement.height * NEAR_END_THRESHOLD;
    if (isNearEnd && heightAtEnd.current !== contentSize.height) onNearEnd?.();
    heightAtEnd.current = isNearEnd ? contentSize.height : 0;
  };

  const headerPadding = translucent && !hideHeader && !removePadding && styles.belowHeader;

  return (
    <BaseContainer
      edges={edges}
      hasOfflineBanner={hasOfflineBanner}
      background={
        <Image source={IMAGES.onboardTopBackgroundImage} contentFit="cover" style={styles.background} />
      }
    >
      <View style={styles.page}>
        {!isDataLoaded && <HeaderSkeleton isFloating={translucent} />}
        {isDataLoaded && !hideHeader && (
          <ScreenHeader
            title={title}
            translucent={translucent}
            textTransform={textTransform}
            // Without this, text that scrolls under the title would show through.
            blurAmount={isScrolled ? 34 : 0}
          >
            {handleShare && <ShareButton onPress={handleShare} />}
          </ScreenHeader>
        )}
        {typeof children === 'function' ? (
          children({ onScroll, paddingTop: headerPadding ? HEADER_HEIGHT : 0 })
        ) : removeScrollView ? (
          children
        ) : (
          <ScrollView
            ref={scrollView}
            style={styles.scrollView}
            scrollEnabled={scrollEnabled}
            showsVerticalScrollIndicator={false}
            keyboardShouldPersistTaps="handled"
            scrollEventThrottle={16}
            onScroll={onScroll}
            onLayout={schedulePositionChecks}
            onContentSizeChange={schedulePositionChecks}
            contentContainerStyle={[styles.content, headerPadding, containerStyle]}
          >
            {children}
          </ScrollView>
        )}
      </View>
    </BaseContainer>
  );
}

const ShareButton = ({ onPress }: { onPress: () => void }) => (
  <Touchable accessibilityLabel="Share" hitSlop={13} onPress={onPress}>
    <Image source={IMAGES.share_critic_review} contentFit="contain" style={styles.shareIcon} />
  </Touchable>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  background: { position: 'absolute', top: 0, left: 0, width: '100%', height: '30%' },
  scrollView: { flex: 1 },
  content: { flexGrow: 1, paddingBottom: moderateScale(60) },
  belowHeader: { paddingTop: HEADER_HEIGHT },
  shareIcon: { width: moderateScale(15), height: moderateScale(15) },
});
