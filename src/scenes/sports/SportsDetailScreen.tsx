import { useIsSignedIn } from '@/account/currentUser';
import { PlanOffer } from './PlanOffer';
import { SportsEventScreen } from './SportsEventScreen';
import { TOURNAMENT_PAGE } from './sportsPages';
import { useSportsEvent } from './useSportsEvent';
import { useEventAccess } from './useEventAccess';
import { getTournamentPlanBadge, getPlanOffer } from './watchOffer';

/** The page of a tournament. */
export function SportsDetailScreen() {
  const pageState = useSportsEvent(TOURNAMENT_PAGE);
  const { event: tournament } = pageState;
  const access = useEventAccess(tournament, !!pageState.loadedEvent);
  const isSignedIn = useIsSignedIn();
  const offer = getPlanOffer(access);
  return (
    <SportsEventScreen
      {...pageState}
      page={TOURNAMENT_PAGE}
      watchOption={access.watchOption}
      access={access}
      getPlanBadge={(card) => getTournamentPlanBadge(access, isSignedIn, card)}
    >
      {tournament && offer && <PlanOffer event={tournament} offer={offer} plans={access.plansToBuy} />}
    </SportsEventScreen>
  );
}
