import { useIsSignedIn } from '@/account/currentUser';
import { PlanOffer } from './PlanOffer';
import { SportsEventScreen } from './SportsEventScreen';
import { TOURNAMENT_PAGE } from './sportsPages';
import { useSportsEvent } from './useSportsEvent';
import { useStanding } from './useStanding';
import { markOnTournament, planOffer } from './watchOffer';

/** The page of a tournament. */
export function SportsDetailScreen() {
  const shown = useSportsEvent(TOURNAMENT_PAGE);
  const { event: tournament } = shown;
  const standing = useStanding(tournament, !!shown.loaded);
  const isSignedIn = useIsSignedIn();
  const offer = planOffer(standing);
  return (
    <SportsEventScreen
      {...shown}
      page={TOURNAMENT_PAGE}
      showing={standing.showing}
      standing={standing}
      markOf={(card) => markOnTournament(standing, isSignedIn, card)}
    >
      {tournament && offer && <PlanOffer event={tournament} kind={offer} plans={standing.plansToBuy} />}
    </SportsEventScreen>
  );
}
