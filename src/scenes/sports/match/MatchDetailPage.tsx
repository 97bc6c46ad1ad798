import { PartnerAppBanner } from '@/components/service/PartnerAppBanner';
import { PlayCtaButton } from '@/components/title/watch/PlayCtaButton';
import { SignInToPlayButton } from '@/components/title/watch/SignInToPlayButton';
import { watchButtonStyles } from '@/components/title/watch/WatchButtonFrame';
import { AppText } from '@/components/ui/text/AppText';
import type { SportsRecord, SubscriptionPlan, WhereToWatchEntry } from '@/constants/records';
import { useAppNavigation } from '@/utils/appNavigation';
import { PlanOffer } from '../PlanOffer';
import { SportsPageContent } from '../SportsPageContent';
import { MATCH_PAGE } from '../sportsPages';
import { useSportsRecord } from '../useSportsRecord';
import { useSportsAccess } from '../useSportsAccess';
import { getMatchHighlightBadge, getMatchButtonKind, type MatchButtonKind } from '../sportsAccess';
import { playOnPartnerApp, resumeOnPartnerApp, useMatchPlayback } from './matchPlayback';

/** The match page. Matches play in the partner's app. */
export function MatchDetailPage() {
  const pageState = useSportsRecord(MATCH_PAGE);
  const { record: match } = pageState;
  const access = useSportsAccess(pageState);
  const watchOption = access.watchOption ?? match?.where_to_watch?.find(({ provider }) => provider);
  const playback = useMatchPlayback(match, watchOption, access.isInUserPlan);
  const buttonKind = match && getMatchButtonKind(match, access, playback);
  return (
    <>
      <SportsPageContent
        {...pageState}
        page={MATCH_PAGE}
        watchOption={watchOption}
        access={access}
        getPlanBadge={() => getMatchHighlightBadge(access)}
      >
        {buttonKind && (
          <MatchButton match={match} watchOption={watchOption} kind={buttonKind} plans={access.plansToBuy} />
        )}
      </SportsPageContent>
      <PartnerAppBanner watchOption={watchOption} links={playback.links} />
    </>
  );
}

type MatchButtonProps = {
  match: SportsRecord;
  watchOption?: WhereToWatchEntry;
  kind: MatchButtonKind;
  plans: SubscriptionPlan[];
};

function MatchButton({ match, watchOption, kind, plans }: MatchButtonProps) {
  const navigation = useAppNavigation();
  if (kind === 'signIn') return <SignInToPlayButton onPress={() => navigation.push('SignInOrRegister')} />;
  if (kind !== 'play' && kind !== 'resume') return <PlanOffer record={match} offer={kind} plans={plans} />;
  const hasStartedWatching = kind === 'resume';
  return (
    <PlayCtaButton
      title={hasStartedWatching ? 'Resume' : 'Play'}
      onPress={() => void (hasStartedWatching ? resumeOnPartnerApp : playOnPartnerApp)(match, watchOption)}
    >
      <AppText text={match.name} fontStyle="medium" numberOfLines={1} style={watchButtonStyles.name} />
    </PlayCtaButton>
  );
}
