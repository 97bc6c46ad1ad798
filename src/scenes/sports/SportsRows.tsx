import { StyleSheet, View } from 'react-native';
import { openSport, reportSportOpened } from '@/components/title/openSport';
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

/** Rows with more cards than this have a "See All" button. */
const MAX_CARDS_WITHOUT_SEE_ALL = 5;

type SportsRowsProps = {
  page: SportsPage;
  /** The loaded event. While it's undefined, the rows show placeholders. */
  event?: SportsRecord;
  getPlanBadge: (highlight: SportsRecord) => PlanBadge | undefined;
};

/**
 * Rows of related events, below a tournament or match. The page behind "See All" identifies a row by its heading.
 */
export function SportsRows({ page, event: loadedEvent, getPlanBadge }: SportsRowsProps) {
  const { highlights, sameSport, otherSports } = useSportsRows(page, loadedEvent);
  const event = loadedEvent ?? {};
  return (
    <View style={styles.rows}>
      <SportsRow event={event} heading="Highlights" row={highlights} getPlanBadge={getPlanBadge} />
      <SportsRow event={event} heading={`Other ${getSportName(event)} Tournaments`} row={sameSport} />
      <SportsRow event={event} heading="Other Sports Tournaments" row={otherSports} />
    </View>
  );
}

type SportsRowProps = {
  event: SportsRecord;
  heading: string;
  row: RowState;
  getPlanBadge?: (highlight: SportsRecord) => PlanBadge | undefined;
};

function SportsRow({ event, heading, row: { cards, isLoading }, getPlanBadge }: SportsRowProps) {
  const navigation = useAppNavigation();
  if (isLoading) return <CardRowShimmer containerStyle={styles.placeholder} />;
  if (!cards) return null;

  const openCard = (card: SportsRecord) => {
    reportSportOpened(card, `/sportsdetails/${heading}`);
    openSport(navigation, card);
  };
  const openFullList = () =>
    navigation.push('SubscriptionSeeAll', {
      item: {
        section_title: heading,
        format: event.format,
        // The full list of highlights needs the tournament's ID. For a tournament, that's its own `_id`.
        tournamentId: event.tournament ?? { _id: event._id },
        strimzoId: event.strimzo_id,
        data: cards,
        isSports: true,
      },
    });
  return (
    <View>
      <HomeSectionHeader
        title={heading}
        seeAll={cards.length > MAX_CARDS_WITHOUT_SEE_ALL}
        handleSeeAll={openFullList}
        sectionTitle={styles.heading}
      />
      {cards.length === 0 && <AppText text="Nothing here yet" style={styles.emptyText} />}
      <CardStrip
        data={cards}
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
