import { PartnerAppBanner } from '@/components/service/PartnerAppBanner';
import { PlayCtaButton } from '@/components/title/watch/PlayCtaButton';
import { watchButtonStyles } from '@/components/title/watch/WatchButton';
import { AppText } from '@/components/ui/text/AppText';
import type { SportsRecord, WhereToWatchEntry } from '@/constants/records';
import { PlanOffer, useIsOnSale } from '../PlanOffer';
import { SportsEventScreen } from '../SportsEventScreen';
import { MATCH_PAGE } from '../sportsPages';
import { useSportsEvent } from '../useSportsEvent';
import { useStanding } from '../useStanding';
import { markOnMatch, matchOffer, offerInPlan, type MatchOffer } from '../watchOffer';
import { playOnPartnerApp, resumeOnPartnerApp, useMatchPlayback } from './matchPlayback';

/** The page of a match, which plays in the app of its partner. */
export function MatchDetailPage() {
  const shown = useSportsEvent(MATCH_PAGE);
  const standing = useStanding();
  const { event: match } = shown;
  const entry = match && (offerInPlan(standing, match) ?? MATCH_PAGE.offerOf(match));
  const playback = useMatchPlayback(match, entry, standing.isPremium);
  const offer = match && matchOffer(match, standing, playback);
  const isOnSale = useIsOnSale(MATCH_PAGE, match);
  return (
    <>
      <SportsEventScreen
        {...shown}
        page={MATCH_PAGE}
        offer={entry}
        isOutOfPlans={!isOnSale && (offer === 'subscribe' || offer === 'upgrade')}
        markOf={() => match && markOnMatch(match, standing)}
      >
        {offer && <MatchButton match={match} entry={entry} offer={offer} />}
      </SportsEventScreen>
      <PartnerAppBanner offer={entry} links={playback.links} />
    </>
  );
}

type MatchButtonProps = { match: SportsRecord; entry?: WhereToWatchEntry; offer: MatchOffer };

function MatchButton({ match, entry, offer }: MatchButtonProps) {
  if (offer !== 'play' && offer !== 'resume')
    return <PlanOffer page={MATCH_PAGE} event={match} kind={offer} />;
  const isBegun = offer === 'resume';
  return (
    <PlayCtaButton
      title={isBegun ? 'Resume' : 'Play'}
      onPress={() => void (isBegun ? resumeOnPartnerApp : playOnPartnerApp)(match, entry)}
    >
      <AppText text={match.name} fontStyle="medium" numberOfLines={1} style={watchButtonStyles.name} />
    </PlayCtaButton>
  );
}
