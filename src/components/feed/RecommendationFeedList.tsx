import {
  memo,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useReducer,
  useRef,
  useState,
  type RefObject,
} from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import { useIsSignedIn } from '@/account/currentUser';
import { useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { CARD_CELL_PROPS } from '@/platform/cardRemoval';
import { platformName } from '@/platform/platformName';
import { RefreshControl } from '@/platform/RefreshControl';
import { moderateScale, Scale } from '@/theme/scale';
import { isSameTitle } from '@/utils/title/titleIdentity';
import { Loader } from '@/components/ui/loading/Loader';
import { SlidingRowCell } from '@/components/ui/scroll/SlidingRow';
import { useScrollThresholds, type ScrollOffsetEvent } from '@/components/ui/scroll/useScrollThresholds';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import { FeedScrollToTopButton } from './FeedScrollToTopButton';
import {
  createFeedEntries,
  isAd,
  isHeading,
  isPromo,
  type FeedEntry,
  type HeadingEntry,
} from './feedEntries';
import { feedListStyles } from './feedListStyles';
import { FeedPageNumberContext } from './FeedPageNumberContext';
import { FeedRow } from './FeedRow';
import type { Feed } from './feedCard';
import { NoTitlesLeft } from './NoTitlesLeft';
import { getPopupPosition, type PopupPosition } from './ReasonPopup';
import { useFeedActions } from './useFeedActions';
import { useFirstReactionPrompt } from './useFirstReactionPrompt';
import { useLoadMoreIfNoneLeft } from './useLoadMoreIfNoneLeft';

type TitleCallback = (title: TitleRecord) => void;

type RecommendationFeedListProps = {
  /** The titles, with any headings between them. */
  data: (TitleRecord | HeadingEntry)[];
  /** When this changes, the list jumps to the top. */
  scrollResetKey?: object;
  /** "ForYou", "New" and "WatchList" have their own variants of the card. */
  pageName?: string;
  /** The number of the last feed page that was loaded, for analytics. */
  currentPage?: number;
  /** Whether the next like or dislike is the user's first, which shows a prompt. */
  firstLikeOrDislik?: boolean;
  handleLikeAction?: (title: TitleRecord) => Promise<void> | void;
  handleDisLikeAction?: TitleCallback;
  /** The user's first dislike shows a prompt. When that closes, this is called instead of `handleDisLikeAction`. */
  handleCloseInfoCard?: TitleCallback;
  handleLoadMore?: () => void;
  loadingMore?: boolean;
  isRefresh?: boolean;
  handleOnRefresh?: () => void;
  /** Receives the current scroll offset. Only updated on For You. */
  scrollOffset?: RefObject<number>;
  /** Whether the list has no tab bar below it. */
  hideBottomTab?: boolean;
  getCalendarWeek?: (title: TitleRecord) => string | undefined;
};

const noop = () => {};

/** The list of large title cards shared by For You, the streaming calendar, the watchlist and others. */
export const RecommendationFeedList = memo(function RecommendationFeedList({
  data,
  scrollResetKey,
  pageName = '',
  currentPage,
  firstLikeOrDislik = false,
  handleLikeAction,
  handleDisLikeAction,
  handleCloseInfoCard = noop,
  handleLoadMore,
  loadingMore = false,
  isRefresh = false,
  handleOnRefresh,
  scrollOffset,
  hideBottomTab = false,
  getCalendarWeek,
}: RecommendationFeedListProps) {
  const list = useRef<FlashListRef<FeedEntry>>(null);
  const sheet = useRef<WatchOptionsSheetHandle>(null);
  const isLogin = useIsSignedIn();
  const isPremiumUser = useHasActiveOrLoadingPlan();
  const entries = useMemo(
    () => createFeedEntries(data, { pageName, isLogin, isPremiumUser }),
    [data, pageName, isLogin, isPremiumUser],
  );
  /** Stored with its title, because the index may change. */
  const [reasonPopup, setReasonPopup] = useState<{ title: TitleRecord; popupPosition: PopupPosition }>();
  const createReasonPopup = (title: TitleRecord, index: number) => {
    const top = list.current?.getLayout(index)?.y ?? 0;
    const currentOffset = list.current?.getAbsoluteLastScrollOffset() ?? 0;
    return { title, popupPosition: getPopupPosition(top - currentOffset) };
  };
  const [closedPromoCount, countClosedPromo] = useReducer((count: number) => count + 1, 0);
  const firstReactionPrompt = useFirstReactionPrompt(handleCloseInfoCard);
  const { handleScroll, showBackToTopButton } = useScrollThresholds();
  const applyScrollOffset = useCallback(
    (event: ScrollOffsetEvent) => {
      if (scrollOffset) scrollOffset.current = event.nativeEvent.contentOffset.y;
      handleScroll(event);
    },
    [scrollOffset, handleScroll],
  );
  // A new list starts at the top without a scroll event.
  useEffect(() => applyScrollOffset({ nativeEvent: { contentOffset: { y: 0 } } }), [applyScrollOffset]);
  useLayoutEffect(() => {
    if (scrollResetKey) list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [scrollResetKey]);

  const actions = useFeedActions({
    pageName,
    currentPage,
    getCalendarWeek,
    isFirstReaction: firstLikeOrDislik,
    onLike: handleLikeAction,
    onDislike: handleDisLikeAction,
    // An open popup moves to the card that the user likes or dislikes. A tap on any "?" closes it.
    onReaction: (title, index) => setReasonPopup(reasonPopup && createReasonPopup(title, index)),
    toggleReasonPopup: (title, index) =>
      setReasonPopup(reasonPopup ? undefined : createReasonPopup(title, index)),
    firstReactionPrompt,
  });

  const hasNoTitlesLeft = useLoadMoreIfNoneLeft({ data, pageName, handleLoadMore });
  const showWatchOptions = useCallback(
    (providers: WhereToWatchEntry[]) => sheet.current?.show({ providers }),
    [],
  );
  const feed = useMemo<Feed>(
    () => ({ pageName, getCalendarWeek, actions, showWatchOptions }),
    [pageName, getCalendarWeek, actions, showWatchOptions],
  );

  const { promptedReaction, close: closePrompt } = firstReactionPrompt;
  const renderItem = useCallback(
    ({ item: entry, index }: ListRenderItemInfo<FeedEntry>) => (
      <FeedRow
        entry={entry}
        index={index}
        feed={feed}
        popupPosition={
          isSameTitle(reasonPopup?.title, entry as TitleRecord) ? reasonPopup?.popupPosition : undefined
        }
        promptedReaction={promptedReaction?.index === index ? promptedReaction : undefined}
        onClosePrompt={closePrompt}
        onClosePromo={countClosedPromo}
      />
    ),
    [feed, reasonPopup, promptedReaction, closePrompt],
  );

  if (hasNoTitlesLeft && !loadingMore && !isRefresh)
    return <NoTitlesLeft loadOtherTitles={handleOnRefresh} />;
  return (
    <View testID="feed" style={styles.frame}>
      <FeedPageNumberContext value={currentPage}>
        <FlashList
          ref={list}
          data={entries}
          // Rows that have moved only get their new index when `extraData` changes, so it includes the number of rows.
          // To show the same titles in another order, change the list's `key`.
          extraData={`${closedPromoCount}/${entries.length}`}
          renderItem={renderItem}
          keyExtractor={pageName === SCREENS.WATCHLIST ? getEntryKey : getIndexKey}
          getItemType={getEntryType}
          CellRendererComponent={pageName === SCREENS.WATCHLIST ? WatchlistCell : FeedCell}
          onEndReached={handleLoadMore}
          onEndReachedThreshold={0.3}
          onScroll={pageName === SCREENS.FOR_YOU ? applyScrollOffset : undefined}
          scrollEventThrottle={16}
          showsVerticalScrollIndicator={false}
          // Scroll anchoring would pin a shrinking list to its end, and isn't needed: new titles usually come last.
          maintainVisibleContentPosition={NO_SCROLL_ANCHORING}
          refreshControl={
            handleOnRefresh && <RefreshControl refreshing={isRefresh} onRefresh={handleOnRefresh} />
          }
          ListFooterComponent={
            <View style={feedListStyles.footer}>{loadingMore && <Loader size={25} />}</View>
          }
          contentContainerStyle={!hideBottomTab && styles.aboveTabs}
        />
      </FeedPageNumberContext>
      {pageName === SCREENS.FOR_YOU && showBackToTopButton && (
        <FeedScrollToTopButton onPress={() => list.current?.scrollToOffset({ offset: 0, animated: true })} />
      )}
      <WatchOptionsSheet ref={sheet} />
    </View>
  );
});

// Hidden titles keep their entry, so the rows below them keep their index, which can serve as the key.
const getIndexKey = (_entry: FeedEntry, index: number) => `key${index}`;
// When a title leaves the watchlist, the rows below slide up and get a new index, so use the title's ID as the key.
const getEntryKey = (entry: FeedEntry, index: number) =>
  ('strimzo_id' in entry && entry.strimzo_id) || getIndexKey(entry, index);
const getEntryType = (entry: FeedEntry) => {
  if (isHeading(entry)) return 'heading';
  return isAd(entry) ? 'ad' : isPromo(entry) ? 'promo' : 'title';
};
type CellProps = ViewProps & { index: number };
// A card's reason popup overlaps the card above. Because rows are recycled, that card may come later in the view
// hierarchy, and would cover the popup without a `zIndex`.
const FeedCell = ({ index, style, ...cell }: CellProps) => (
  <View {...cell} {...CARD_CELL_PROPS} testID="feed-row" style={[style, { zIndex: index }]} />
);
const WatchlistCell = ({ style, ...cell }: CellProps) => (
  <SlidingRowCell {...cell} testID="feed-row" style={[style, { zIndex: cell.index }]} />
);
const NO_SCROLL_ANCHORING = { disabled: true };

const isIPhoneWithHomeButton = platformName() === 'ios' && Scale.screenHeight <= 736;

const styles = StyleSheet.create({
  frame: { flex: 1 },
  aboveTabs: { paddingBottom: moderateScale(isIPhoneWithHomeButton ? 80 : 85) },
});
