import { PlanOffer, useIsOnSale } from './PlanOffer';
import { SportsEventScreen } from './SportsEventScreen';
import { TOURNAMENT_PAGE } from './sportsPages';
import { useSportsEvent } from './useSportsEvent';
import { useStanding } from './useStanding';
import { markOnTournament, tournamentOffers } from './watchOffer';

/** The page of a tournament. */
export function SportsDetailScreen() {
  const shown = useSportsEvent(TOURNAMENT_PAGE);
  const standing = useStanding();
  const { event: tournament } = shown;
  const isOnSale = useIsOnSale(TOURNAMENT_PAGE, tournament);
  const offers = tournament ? tournamentOffers(tournament, standing) : [];
  return (
    <SportsEventScreen
      {...shown}
      page={TOURNAMENT_PAGE}
      offer={tournament && TOURNAMENT_PAGE.offerOf(tournament)}
      isOutOfPlans={!isOnSale && offers.some((kind) => kind !== 'wait')}
      markOf={(card) => markOnTournament(tournament ?? {}, standing, card)}
    >
      {tournament &&
        offers.map((kind) => <PlanOffer key={kind} page={TOURNAMENT_PAGE} event={tournament} kind={kind} />)}
    </SportsEventScreen>
  );
}
