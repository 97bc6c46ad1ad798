import { useHasService } from '@/account/plans/useActivePlan';
import { useWaysOnCard } from '@/account/plans/useWaysToWatch';
import { includesService } from '@/account/plans/watching';
import { NowhereToWatch } from '@/components/title/watch/NowhereToWatch';
import { useShowings } from '@/components/title/watch/useShowings';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { getFreeShowings } from '@/utils/title/showings';
import { getPagePlayOffer } from '../play/playOffer';
import { getTopVideo } from '../play/playerSource';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** The services of a title for which the play block has no offer. */
export function WhereToWatch() {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayBlock = usePageState((state) => !!getPagePlayOffer(state));
  const loadStatus = usePageState((state) => state.loadStatus);
  const topVideo = usePageState(getTopVideo);
  const showings = useShowings(title).filter((showing) => showing !== topVideo);
  // Data from a card may lack what makes the title playable here.
  const mayBePlayable = !!useWaysOnCard(title).showing && loadStatus === 'waiting';
  if (hasPlayBlock || mayBePlayable || (topVideo && !showings.length)) return null;
  if (!showings.length) return loadStatus === 'ready' && <NowhereToWatch />;
  return <Showings title={title} showings={showings} heading="Where to Watch" />;
}

/**
 * The other services of a title that our plans include, listed at the end of the page. If the user has no plan for the
 * title, but it's free somewhere, the list moves to the top.
 */
export function MoreServices({ position }: { position: 'top' | 'end' }) {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayBlock = usePageState((state) => !!getPagePlayOffer(state));
  const plansToBuy = usePageState((state) => state.plansToBuy);
  const isInPlan = usePageState(({ access }) => access === 'inPlan');
  const hasService = useHasService();
  const freeEntries = isInPlan ? [] : getFreeShowings(title);
  const isPlayableHere = ({ partner_title_id, provider }: WhereToWatchEntry) =>
    !!partner_title_id &&
    (hasService(provider) || !!plansToBuy?.some((plan) => includesService(plan, provider)));
  const showings = useShowings(title).filter(
    (showing) => freeEntries.includes(showing) || !isPlayableHere(showing),
  );
  if (position !== (freeEntries.length ? 'top' : 'end') || !hasPlayBlock || !plansToBuy || !showings.length)
    return null;
  return <Showings title={title} showings={showings} />;
}

type ShowingsProps = { title: TitleRecord; showings: WhereToWatchEntry[]; heading?: string };

function Showings({ title, showings, heading }: ShowingsProps) {
  const page = useTitlePage();
  const isVisiblePlayer = usePageState((state) => state.isVisiblePlayer);
  const { source, sourceWidget } = page.params();
  return (
    <WhereToWatchSection
      sectionTitle={heading}
      isOnlyWatchOption={!!heading}
      movieData={title}
      providers={showings}
      source={page.routeName}
      isVisiblePlayer={isVisiblePlayer}
      redirectFromScreen={sourceWidget || source}
    />
  );
}
