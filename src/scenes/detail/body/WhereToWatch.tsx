import { useSubscribedServiceCheck } from '@/account/plans/useActivePlan';
import { useCardPlanCoverage } from '@/account/plans/usePlanCoverage';
import { includesService } from '@/account/plans/planCoverage';
import { UnavailableNotice } from '@/components/title/watch/UnavailableNotice';
import { useWatchOptions } from '@/components/title/watch/useWatchOptions';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { getFreeWatchOptions } from '@/utils/title/watchOptions';
import { getPlayButtonState } from '../play/playOffer';
import { getEmbeddedVideoOption } from '../play/playerSource';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** If the title has no Play button, lists the services that show it, or says that there are none. */
export function WhereToWatch() {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayButton = usePageState((state) => !!getPlayButtonState(state));
  const loadStatus = usePageState((state) => state.loadStatus);
  const embeddedVideoOption = usePageState(getEmbeddedVideoOption);
  // Leave out the free video that already plays at the top of the page.
  const watchOptions = useWatchOptions(title).filter((watchOption) => watchOption !== embeddedVideoOption);
  // The card's data may not say whether plans can include the title. If its services are in a plan, the Play button may
  // still appear once the title has loaded.
  const mayGetPlayButton = !!useCardPlanCoverage(title).watchOption && loadStatus === 'loading';
  if (hasPlayButton || mayGetPlayButton || (embeddedVideoOption && !watchOptions.length)) return null;
  if (!watchOptions.length) return loadStatus === 'loaded' && <UnavailableNotice />;
  return <WatchOptions title={title} watchOptions={watchOptions} heading="Where to Watch" />;
}

/**
 * If the title has a Play button, lists the services that no plan covers, at the end of the page. If the title is free,
 * but not in the user's plan, also lists the free services, and moves to the top.
 */
export function MoreServices({ position }: { position: 'top' | 'end' }) {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayButton = usePageState((state) => !!getPlayButtonState(state));
  const plansToBuy = usePageState((state) => state.plansToBuy);
  const isInUserPlan = usePageState(({ access }) => access === 'inPlan');
  const hasService = useSubscribedServiceCheck();
  const freeOptions = isInUserPlan ? [] : getFreeWatchOptions(title);
  const isPlayableHere = ({ partner_title_id, provider }: WhereToWatchEntry) =>
    !!partner_title_id &&
    (hasService(provider) || !!plansToBuy?.some((plan) => includesService(plan, provider)));
  const watchOptions = useWatchOptions(title).filter(
    (watchOption) => freeOptions.includes(watchOption) || !isPlayableHere(watchOption),
  );
  if (
    position !== (freeOptions.length ? 'top' : 'end') ||
    !hasPlayButton ||
    !plansToBuy ||
    !watchOptions.length
  )
    return null;
  return <WatchOptions title={title} watchOptions={watchOptions} />;
}

type WatchOptionsProps = {
  title: TitleRecord;
  watchOptions: WhereToWatchEntry[];
  /** Only set if the title has no Play button. The list then starts expanded. */
  heading?: string;
};

function WatchOptions({ title, watchOptions, heading }: WatchOptionsProps) {
  const page = useTitlePage();
  const isVisiblePlayer = usePageState((state) => state.isVisiblePlayer);
  const { source, sourceWidget } = page.params();
  return (
    <WhereToWatchSection
      sectionTitle={heading}
      isOnlyWayToWatch={!!heading}
      movieData={title}
      providers={watchOptions}
      source={page.routeName}
      isVisiblePlayer={isVisiblePlayer}
      redirectFromScreen={sourceWidget || source}
    />
  );
}
