import { PlanOffer } from './PlanOffer';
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
  return (
    <SportsEventScreen
      {...shown}
      page={TOURNAMENT_PAGE}
      markOf={(card) => markOnTournament(tournament ?? {}, standing, card)}
    >
      {tournament &&
        tournamentOffers(tournament, standing).map((kind) => (
          <PlanOffer key={kind} page={TOURNAMENT_PAGE} event={tournament} kind={kind} />
        ))}
    </SportsEventScreen>
  );
}
