import { useWaysToWatch } from '@/account/plans/useWaysToWatch';
import { NowhereToWatch } from '@/components/title/watch/NowhereToWatch';
import { useShowings } from '@/components/title/watch/useShowings';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { isFreeOnYouTube, isPartnerService, isPartnerTitle } from '@/utils/title/showings';
import { playBlockOf } from '../play/playButtonForm';
import { usePageState, useTitlePage } from '../TitlePageContext';

const isOnlyFreeVideo = (title: TitleRecord) => title.where_to_watch?.length === 1 && isFreeOnYouTube(title);

/** The services of a title for which the play block has no offer. */
export function WhereToWatch() {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayBlock = usePageState((state) => !!playBlockOf(state));
  const isDataLoaded = usePageState((state) => state.isDataLoaded);
  const isCardOnly = usePageState((state) => state.isCardOnly);
  const showings = useShowings(title);
  // A card may leave out what makes a title playable here.
  const mayBePlayable = !isDataLoaded && isPartnerTitle(title);
  if (hasPlayBlock || mayBePlayable || isOnlyFreeVideo(title)) return null;
  if (!showings.length) return isDataLoaded && !isCardOnly && <NowhereToWatch />;
  return <Showings title={title} showings={showings} heading="Where to Watch" />;
}

/** The other services of a title that comes with one of our plans. */
export function MoreServices() {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlayBlock = usePageState((state) => !!state.plansToBuy && !!playBlockOf(state));
  // The page of somebody who may watch does not wait for the plans on sale.
  const { plansToBuy } = useWaysToWatch(title);
  const showings = useShowings(title).filter(({ provider }) => !isPartnerService(provider?.name));
  if (!hasPlayBlock || !plansToBuy.length || !showings.length || !isPartnerTitle(title)) return null;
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
