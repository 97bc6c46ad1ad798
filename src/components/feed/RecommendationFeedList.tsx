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
import { useHasActivePlan } from '@/account/plans/useActivePlan';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { CARD_CELL } from '@/platform/cardRemoval';
import { platformName } from '@/platform/platformName';
import { RefreshControl } from '@/platform/RefreshControl';
import { moderateScale, Scale } from '@/theme/scale';
import { isSameTitle } from '@/utils/title/titleIdentity';
import { Loader } from '@/components/ui/loading/Loader';
import { SlidingRowCell } from '@/components/ui/scroll/SlidingRow';
import { useScrollThresholds, type ScrollOffsetEvent } from '@/components/ui/scroll/useScrollThresholds';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import { BackToTopButton } from './BackToTopButton';
import { feedEntries, isAd, isHeading, isPromo, type FeedEntry, type HeadingEntry } from './feedEntries';
import { feedListStyles as styles } from './feedListStyles';
import { FeedPageCounter } from './FeedPageCounter';
import { FeedRow } from './FeedRow';
import type { FeedCardSettings } from './feedCard';
import { NoTitlesLeft } from './NoTitlesLeft';
import { getReasonPlace, type ReasonPlace } from './ReasonPopup';
import { useFeedActions } from './useFeedActions';
import { useFirstReaction } from './useFirstReaction';
import { useHasNoTitleLeft } from './useHasNoTitleLeft';

type TitleCallback = (title: TitleRecord) => void;

type RecommendationFeedListProps = {
  /** The titles, with any headings between them. */
  data: (TitleRecord | HeadingEntry)[];
  /** When this changes, the list jumps to its top. */
  firstPage?: object;
  /** "ForYou", "New" and "WatchList" have their own variants of the card. */
  pageName?: string;
  /** The page counter, for analytics. */
  currentPage?: number;
  /** The next like or dislike is the user's first, and shows a prompt. */
  firstLikeOrDislik?: boolean;
  handleLikeAction?: (title: TitleRecord) => Promise<void> | void;
  handleDisLikeAction?: TitleCallback;
  /** Called when the prompt about a first dislike closes. Only then does the dislike count. */
  handleCloseInfoCard?: TitleCallback;
  handleLoadMore?: () => void;
  loadingMore?: boolean;
  isRefresh?: boolean;
  handleOnRefresh?: () => void;
  /** Holds the current scroll offset. */
  scrollOffset?: RefObject<number>;
  /** There are no tabs below the list. */
  hideBottomTab?: boolean;
  /** Returns a title's week in the streaming calendar. */
  timeSectionOf?: (title: TitleRecord) => string | undefined;
};

const noop = () => {};

/** The list of large title cards shared by For You, the streaming calendar, the watchlist and others. */
export const RecommendationFeedList = memo(function RecommendationFeedList({
  data,
  firstPage,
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
  timeSectionOf,
}: RecommendationFeedListProps) {
  const list = useRef<FlashListRef<FeedEntry>>(null);
  const sheet = useRef<WatchOptionsSheetHandle>(null);
  const isLogin = useIsSignedIn();
  const isPremiumUser = useHasActivePlan();
  const entries = useMemo(
    () => feedEntries(data, { pageName, isLogin, isPremiumUser }),
    [data, pageName, isLogin, isPremiumUser],
  );
  /** The title whose card shows why it is recommended. Its position in the list may change. */
  const [explained, setExplained] = useState<{ title: TitleRecord; reasonPlace: ReasonPlace }>();
  /** Places the popup according to the current scroll offset. */
  const explain = (title: TitleRecord, index: number) => {
    const top = list.current?.getLayout(index)?.y ?? 0;
    const scrolledBy = list.current?.getAbsoluteLastScrollOffset() ?? 0;
    return { title, reasonPlace: getReasonPlace(top - scrolledBy) };
  };
  const [closedPromos, countClosedPromo] = useReducer((count: number) => count + 1, 0);
  const firstReaction = useFirstReaction(handleCloseInfoCard);
  const { handleScroll, showBackToTopButton } = useScrollThresholds();
  const follow = useCallback(
    (event: ScrollOffsetEvent) => {
      if (scrollOffset) scrollOffset.current = event.nativeEvent.contentOffset.y;
      handleScroll(event);
    },
    [scrollOffset, handleScroll],
  );
  // A new list starts at its top without a scroll event.
  useEffect(() => follow({ nativeEvent: { contentOffset: { y: 0 } } }), [follow]);
  useLayoutEffect(() => {
    if (firstPage) list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [firstPage]);

  const actions = useFeedActions({
    pageName,
    currentPage,
    timeSectionOf,
    isFirstReaction: firstLikeOrDislik,
    onLike: handleLikeAction,
    onDislike: handleDisLikeAction,
    onReaction: (title, index) => setExplained(explained && explain(title, index)),
    toggleReason: (title, index) => setExplained(explained ? undefined : explain(title, index)),
    firstReaction,
  });

  const hasNoTitleLeft = useHasNoTitleLeft({ data, pageName, handleLoadMore });
  const showWatchOptions = useCallback(
    (providers: WhereToWatchEntry[]) => sheet.current?.show({ providers }),
    [],
  );
  const setting = useMemo<FeedCardSettings>(
    () => ({ pageName, timeSectionOf, actions, showWatchOptions }),
    [pageName, timeSectionOf, actions, showWatchOptions],
  );

  const { prompt, close: closePrompt } = firstReaction;
  const renderItem = useCallback(
    ({ item: entry, index }: ListRenderItemInfo<FeedEntry>) => (
      <FeedRow
        entry={entry}
        index={index}
        settings={setting}
        reasonPlace={isSameTitle(explained?.title, entry as TitleRecord) ? explained?.reasonPlace : undefined}
        prompt={prompt?.index === index ? prompt : undefined}
        onClosePrompt={closePrompt}
        onClosePromo={countClosedPromo}
      />
    ),
    [setting, explained, prompt, closePrompt],
  );

  if (hasNoTitleLeft && !loadingMore && !isRefresh) return <NoTitlesLeft showOthers={handleOnRefresh} />;
  return (
    <View testID="feed" style={ownStyles.frame}>
      <FeedPageCounter value={currentPage}>
        <FlashList
          ref={list}
          data={entries}
          // A row that moves with its title keeps its old index until this changes, so it includes the number of rows.
          // The same titles in another order need another `key`.
          extraData={`${closedPromos}/${entries.length}`}
          renderItem={renderItem}
          keyExtractor={pageName === SCREENS.WATCHLIST ? getTitleKey : getIndexKey}
          getItemType={getEntryType}
          CellRendererComponent={pageName === SCREENS.WATCHLIST ? WatchlistCell : FeedCell}
          onEndReached={handleLoadMore}
          onEndReachedThreshold={0.3}
          onScroll={pageName === SCREENS.FOR_YOU ? follow : undefined}
          scrollEventThrottle={16}
          showsVerticalScrollIndicator={false}
          // Titles are only ever added at the end. Scroll anchoring would pin a shrinking list to its end.
          maintainVisibleContentPosition={NO_SCROLL_ANCHORING}
          refreshControl={
            handleOnRefresh && <RefreshControl refreshing={isRefresh} onRefresh={handleOnRefresh} />
          }
          ListFooterComponent={<View style={styles.footer}>{loadingMore && <Loader size={25} />}</View>}
          contentContainerStyle={!hideBottomTab && ownStyles.aboveTabs}
        />
      </FeedPageCounter>
      {pageName === SCREENS.FOR_YOU && showBackToTopButton && (
        <BackToTopButton onPress={() => list.current?.scrollToOffset({ offset: 0, animated: true })} />
      )}
      <WatchOptionsSheet ref={sheet} />
    </View>
  );
});

// Hidden titles keep their entry, so each index stays the same row.
const getIndexKey = (_entry: FeedEntry, index: number) => `key${index}`;
// Titles that leave the watchlist are removed, and the rows below slide up.
const getTitleKey = (entry: FeedEntry, index: number) =>
  ('strimzo_id' in entry && entry.strimzo_id) || getIndexKey(entry, index);
const getEntryType = (entry: FeedEntry) => {
  if (isHeading(entry)) return 'heading';
  return isAd(entry) ? 'ad' : isPromo(entry) ? 'promo' : 'title';
};
type CellProps = ViewProps & { index: number };
// A card's reason popup overlaps the card above, which may come later among the recycled rows.
const FeedCell = ({ index, style, ...cell }: CellProps) => (
  <View {...cell} {...CARD_CELL} testID="feed-row" style={[style, { zIndex: index }]} />
);
const WatchlistCell = ({ style, ...cell }: CellProps) => (
  <SlidingRowCell {...cell} testID="feed-row" style={[style, { zIndex: cell.index }]} />
);
const NO_SCROLL_ANCHORING = { disabled: true };

const isSmallIPhone = platformName() === 'ios' && Scale.screenHeight <= 736;

const ownStyles = StyleSheet.create({
  frame: { flex: 1 },
  aboveTabs: { paddingBottom: moderateScale(isSmallIPhone ? 80 : 85) },
});
