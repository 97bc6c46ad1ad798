import { useHasService } from '@/account/plans/useActivePlan';
import { useWaysOnCard } from '@/account/plans/useWaysToWatch';
import { carries } from '@/account/plans/watching';
import { NowhereToWatch } from '@/components/title/watch/NowhereToWatch';
import { useShowings } from '@/components/title/watch/useShowings';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { freeShowings } from '@/utils/title/showings';
import { getPagePlayOffer } from '../play/playOffer';
import { getTopVideo } from '../play/playerSource';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** The services of a title for which the play block has no offer. */
export function WhereToWatch() {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayBlock = usePageState((state) => !!getPagePlayOffer(state));
  const load = usePageState((state) => state.loadStatus);
  const shownAtTop = usePageState(getTopVideo);
  const showings = useShowings(title).filter((showing) => showing !== shownAtTop);
  // Data from a card may lack what makes the title playable here.
  const mayBePlayable = !!useWaysOnCard(title).showing && load === 'waiting';
  if (hasPlayBlock || mayBePlayable || (shownAtTop && !showings.length)) return null;
  if (!showings.length) return load === 'ready' && <NowhereToWatch />;
  return <Showings title={title} showings={showings} heading="Where to Watch" />;
}

/**
 * The other services of a title that our plans include, listed at the end of the page. If users are offered a plan for
 * a title that is free somewhere, the list moves to the top, even for a service of that plan.
 */
export function MoreServices({ place }: { place: 'top' | 'end' }) {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayBlock = usePageState((state) => !!getPagePlayOffer(state));
  const plansToBuy = usePageState((state) => state.plansToBuy);
  const isInPlan = usePageState(({ access }) => access === 'inPlan');
  const hasService = useHasService();
  const free = isInPlan ? [] : freeShowings(title);
  const isPlayedHere = ({ partner_title_id, provider }: WhereToWatchEntry) =>
    !!partner_title_id && (hasService(provider) || !!plansToBuy?.some((plan) => carries(plan, provider)));
  const showings = useShowings(title).filter((showing) => free.includes(showing) || !isPlayedHere(showing));
  if (place !== (free.length ? 'top' : 'end') || !hasPlayBlock || !plansToBuy || !showings.length)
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
      isOnlyWay={!!heading}
      movieData={title}
      providers={showings}
      source={page.routeName}
      isVisiblePlayer={isVisiblePlayer}
      redirectFromScreen={sourceWidget || source}
    />
  );
}
