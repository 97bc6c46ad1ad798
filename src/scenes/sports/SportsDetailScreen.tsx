import { useIsSignedIn } from '@/account/currentUser';
import { PlanOffer } from './PlanOffer';
import { SportsEventScreen } from './SportsEventScreen';
import { TOURNAMENT_PAGE } from './sportsPages';
import { useSportsEvent } from './useSportsEvent';
import { useEventAccess } from './useEventAccess';
import { getTournamentPlanBadge, getPlanOffer } from './watchOffer';

/** The page of a tournament. */
export function SportsDetailScreen() {
  const shown = useSportsEvent(TOURNAMENT_PAGE);
  const { event: tournament } = shown;
  const access = useEventAccess(tournament, !!shown.loaded);
  const isSignedIn = useIsSignedIn();
  const offer = getPlanOffer(access);
  return (
    <SportsEventScreen
      {...shown}
      page={TOURNAMENT_PAGE}
      showing={access.showing}
      access={access}
      getPlanBadge={(card) => getTournamentPlanBadge(access, isSignedIn, card)}
    >
      {tournament && offer && <PlanOffer event={tournament} kind={offer} plans={access.plansToBuy} />}
    </SportsEventScreen>
  );
}
