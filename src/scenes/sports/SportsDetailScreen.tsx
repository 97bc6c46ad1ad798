import { useIsSignedIn } from '@/account/currentUser';
import { PlanOffer } from './PlanOffer';
import { SportsPageContent } from './SportsPageContent';
import { TOURNAMENT_PAGE } from './sportsPages';
import { useSportsRecord } from './useSportsRecord';
import { useSportsAccess } from './useSportsAccess';
import { getTournamentHighlightBadge, getPlanOfferKind } from './sportsAccess';

/** The tournament page. */
export function SportsDetailScreen() {
  const pageState = useSportsRecord(TOURNAMENT_PAGE);
  const { record: tournament } = pageState;
  const access = useSportsAccess(pageState);
  const isSignedIn = useIsSignedIn();
  const offer = getPlanOfferKind(access);
  return (
    <SportsPageContent
      {...pageState}
      page={TOURNAMENT_PAGE}
      watchOption={access.watchOption}
      access={access}
      getPlanBadge={(highlight) => getTournamentHighlightBadge(access, highlight, { isSignedIn })}
    >
      {tournament && offer && <PlanOffer record={tournament} offer={offer} plans={access.plansToBuy} />}
    </SportsPageContent>
  );
}
