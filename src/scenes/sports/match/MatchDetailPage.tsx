import { PartnerAppBanner } from '@/components/service/PartnerAppBanner';
import { PlayCtaButton } from '@/components/title/watch/PlayCtaButton';
import { SignInToPlay } from '@/components/title/watch/SignInToPlay';
import { watchButtonStyles } from '@/components/title/watch/WatchButton';
import { AppText } from '@/components/ui/text/AppText';
import type { SportsRecord, SubscriptionPlan, WhereToWatchEntry } from '@/constants/records';
import { useAppNavigation } from '@/utils/appNavigation';
import { PlanOffer } from '../PlanOffer';
import { SportsEventScreen } from '../SportsEventScreen';
import { MATCH_PAGE } from '../sportsPages';
import { useSportsEvent } from '../useSportsEvent';
import { useStanding } from '../useStanding';
import { markOnMatch, matchOffer, type MatchOffer } from '../watchOffer';
import { playOnPartnerApp, resumeOnPartnerApp, useMatchPlayback } from './matchPlayback';

/** The page of a match. Matches play in the partner's app. */
export function MatchDetailPage() {
  const shown = useSportsEvent(MATCH_PAGE);
  const { event: match } = shown;
  const standing = useStanding(match, !!shown.loaded);
  const showing = standing.showing ?? match?.where_to_watch?.find(({ provider }) => provider);
  const playback = useMatchPlayback(match, showing, standing.isInPlan);
  const offer = match && matchOffer(match, standing, playback);
  return (
    <>
      <SportsEventScreen
        {...shown}
        page={MATCH_PAGE}
        showing={showing}
        standing={standing}
        markOf={() => markOnMatch(standing)}
      >
        {offer && <MatchButton {...{ match, showing, offer }} plans={standing.plansToBuy} />}
      </SportsEventScreen>
      <PartnerAppBanner showing={showing} links={playback.links} />
    </>
  );
}

type MatchButtonProps = {
  match: SportsRecord;
  showing?: WhereToWatchEntry;
  offer: MatchOffer;
  plans: SubscriptionPlan[];
};

function MatchButton({ match, showing, offer, plans }: MatchButtonProps) {
  const navigation = useAppNavigation();
  if (offer === 'signIn') return <SignInToPlay onPress={() => navigation.push('SignInOrRegister')} />;
  if (offer !== 'play' && offer !== 'resume') return <PlanOffer event={match} kind={offer} plans={plans} />;
  const isBegun = offer === 'resume';
  return (
    <PlayCtaButton
      title={isBegun ? 'Resume' : 'Play'}
      onPress={() => void (isBegun ? resumeOnPartnerApp : playOnPartnerApp)(match, showing)}
    >
      <AppText text={match.name} fontStyle="medium" numberOfLines={1} style={watchButtonStyles.name} />
    </PlayCtaButton>
  );
}
