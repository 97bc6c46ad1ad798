import { StyleSheet, View } from 'react-native';
import { openSportsRecord, reportSportsRecordOpened } from '@/components/title/openSportsRecord';
import { CardRowShimmer } from '@/components/title/card/CardRowShimmer';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { WIDE_CARD_WIDTH, WideTitleCard, type PlanBadge } from '@/components/title/card/WideTitleCard';
import { AppText } from '@/components/ui/text/AppText';
import { CardStrip } from '@/components/ui/scroll/CardStrip';
import type { SportsRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import type { SportsPage } from './sportsPages';
import { getSportName } from './getSportName';
import { useSportsRows, type RowState } from './useSportsRows';

const MAX_CARDS_WITHOUT_SEE_ALL = 5;

type SportsRowsProps = {
  page: SportsPage;
  /** The loaded match or tournament. While it's undefined, the rows show placeholders. */
  record?: SportsRecord;
  getPlanBadge: (highlight: SportsRecord) => PlanBadge | undefined;
};

/**
 * Rows of highlights and tournaments, below a match or tournament. The page behind "See All" identifies a row by its
 * heading, so `seeAllPages.ts` must use the same headings.
 */
export function SportsRows({ page, record: loadedRecord, getPlanBadge }: SportsRowsProps) {
  const { highlights, sameSport, otherSports } = useSportsRows(page, loadedRecord);
  const record = loadedRecord ?? {};
  return (
    <View style={styles.rows}>
      <SportsRow record={record} heading="Highlights" row={highlights} getPlanBadge={getPlanBadge} />
      <SportsRow record={record} heading={`Other ${getSportName(record)} Tournaments`} row={sameSport} />
      <SportsRow record={record} heading="Other Sports Tournaments" row={otherSports} />
    </View>
  );
}

type SportsRowProps = {
  record: SportsRecord;
  heading: string;
  row: RowState;
  getPlanBadge?: (highlight: SportsRecord) => PlanBadge | undefined;
};

function SportsRow({ record, heading, row: { entries, isLoading }, getPlanBadge }: SportsRowProps) {
  const navigation = useAppNavigation();
  if (isLoading) return <CardRowShimmer containerStyle={styles.placeholder} />;
  if (!entries) return null;

  const openCard = (card: SportsRecord) => {
    reportSportsRecordOpened(card, `/sportsdetails/${heading}`);
    openSportsRecord(navigation, card);
  };
  const openFullList = () =>
    navigation.push('SubscriptionSeeAll', {
      item: {
        section_title: heading,
        format: record.format,
        // The full list of highlights needs the tournament's ID. For a tournament, that's its own `_id`.
        tournamentId: record.tournament ?? { _id: record._id },
        strimzoId: record.strimzo_id,
        data: entries,
        isSports: true,
      },
    });
  return (
    <View>
      <HomeSectionHeader
        title={heading}
        seeAll={entries.length > MAX_CARDS_WITHOUT_SEE_ALL}
        handleSeeAll={openFullList}
        sectionTitle={styles.heading}
      />
      {entries.length === 0 && <AppText text="Nothing here yet" style={styles.emptyText} />}
      <CardStrip
        data={entries}
        cardWidth={WIDE_CARD_WIDTH}
        style={styles.cards}
        renderCard={(card, index) => (
          <WideTitleCard
            key={card.strimzo_id ?? index}
            name={card.name}
            caption={card.languages?.find(({ name }) => name)?.name}
            imageUrl={card.cover_image ?? card.backdrop_url}
            planBadge={getPlanBadge?.(card)}
            onPress={() => openCard(card)}
          />
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { gap: moderateScale(22), marginTop: moderateScale(26) },
  heading: { marginTop: 0, marginLeft: PAGE_MARGIN },
  cards: { paddingHorizontal: PAGE_MARGIN },
  emptyText: {
    marginTop: moderateScale(8),
    marginLeft: PAGE_MARGIN,
    color: color.mutedText,
    fontSize: moderateScale(13),
  },
  placeholder: { marginLeft: PAGE_MARGIN },
});
