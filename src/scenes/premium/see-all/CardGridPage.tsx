import { useMemo, type ReactNode } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { Loader } from '@/components/ui/loading/Loader';
import { SkeletonGrid } from '@/components/ui/loading/SkeletonGrid';
import { useRowWidth } from '@/components/ui/scroll/useRowWidth';
import type { RankingEntry, TitleRecord } from '@/constants/records';
import { label, parseFromServer } from '@/constants/shapes';
import {
  SubscriptionWidgetCard,
  type SubscriptionWidgetCardProps,
} from '@/scenes/premium/cards/SubscriptionWidgetCard';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

type Entry = RankingEntry | TitleRecord;

type CardGridPageProps = Omit<SubscriptionWidgetCardProps, 'item' | 'width'> & {
  title: string;
  entries: readonly Entry[];
  isLoading: boolean;
  isAtEnd: boolean;
  hasFailed: boolean;
  loadMore: () => void;
  tryAgain: () => void;
  /** Rendered as a separate row. */
  afterFourthCard?: ReactNode;
};

const GAP = moderateScale(12);
/** As fractions of the card's width. */
const CAPTION_LINE_WIDTHS = [0.8, 0.5];

const groupIntoPairs = (entries: readonly Entry[]): (readonly Entry[])[] =>
  entries.flatMap((_entry, index) => (index % 2 ? [] : [entries.slice(index, index + 2)]));

export function CardGridPage({
  title,
  entries,
  isLoading,
  isAtEnd,
  hasFailed,
  loadMore,
  tryAgain,
  afterFourthCard,
  ...cardProps
}: CardGridPageProps) {
  const { width, onLayout } = useRowWidth();
  const cellWidth = (width - 2 * PAGE_MARGIN - GAP) / 2;
  const rows = useMemo(() => groupIntoPairs(entries), [entries]);
  return (
    <PageContainer
      translucent
      title={parseFromServer(label, title)}
      textTransform="none"
      onNearEnd={loadMore}
    >
      {({ onScroll, paddingTop }) => (
        <FlatList
          data={rows}
          onLayout={onLayout}
          keyExtractor={(_row, index) => `${index}`}
          renderItem={({ item: row, index }) => (
            <>
              <View style={[styles.row, index === 0 && styles.firstRow]}>
                {row.map((entry, column) => (
                  <SubscriptionWidgetCard key={column} item={entry} width={cellWidth} {...cardProps} />
                ))}
              </View>
              {index === 1 && row.length === 2 && afterFourthCard}
            </>
          )}
          ListEmptyComponent={
            hasFailed ? (
              <ErrorView errorKey="seeallerror" handleTryAgain={tryAgain} />
            ) : isAtEnd ? (
              <EmptyMessage />
            ) : (
              <View style={styles.placeholder}>
                <SkeletonGrid
                  width={cellWidth}
                  height={(cellWidth * 9) / 16}
                  gap={GAP}
                  lineWidths={CAPTION_LINE_WIDTHS}
                />
              </View>
            )
          }
          ListFooterComponent={
            <View style={styles.footer}>{isLoading && entries.length > 0 && <Loader size={26} />}</View>
          }
          showsVerticalScrollIndicator={false}
          onScroll={onScroll}
          scrollEventThrottle={16}
          contentContainerStyle={[styles.list, { paddingTop }]}
        />
      )}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  /** Lets the empty state fill the list. */
  list: { flexGrow: 1 },
  row: { flexDirection: 'row', gap: GAP, marginBottom: GAP, marginLeft: PAGE_MARGIN },
  firstRow: { marginTop: GAP },
  placeholder: { flex: 1, marginTop: GAP },
  footer: { alignItems: 'center', justifyContent: 'center', height: moderateScale(45) },
});
