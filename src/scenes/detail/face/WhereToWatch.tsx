import { useMemo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { AppText } from '@/components/ui/text/AppText';
import { titleDetailStyles as styles } from '@/components/title/facts/titleDetailStyles';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import { getOnboardingData } from '@/store/selectors';
import { IMAGES } from '@/theme/images';
import { UI_TEXT } from '@/theme/uiText';
import {
  getProviders,
  isFreeOnYouTube,
  isPartnerService,
  isPartnerTitle,
  sortProvidersByUserPreference,
} from '@/utils/title/titleOffers';
import { usePageState, useTitlePage } from '../TitlePageContext';

const isOnlyFreeVideo = (title: TitleRecord) => title.where_to_watch?.length === 1 && isFreeOnYouTube(title);

/** The services of a title that none of our plans carries; the others are offered by the play block. */
export function WhereToWatch() {
  const title = usePageState(({ titleData }) => titleData);
  const isOffered = usePageState(({ minval, showPlayButton }) => !!minval || showPlayButton);
  const isComplete = usePageState(({ isDataLoaded, isCardOnly }) => isDataLoaded && !isCardOnly);
  const offers = useOffers(title);
  if (!title.where_to_watch?.length) return isComplete && <NowhereToWatch />;
  if (isOffered || isPartnerTitle(title) || isOnlyFreeVideo(title)) return null;
  return <Offers title={title} offers={offers} heading="Where to Watch" />;
}

const NowhereToWatch = () => (
  <View style={styles.emptyProviderMainContainer}>
    <Image source={IMAGES.information_image} contentFit="contain" style={styles.imageInformation} />
    <View style={styles.textMainView}>
      <AppText text={UI_TEXT.currentlyUnavailableText} style={styles.noProvidersText} />
    </View>
  </View>
);

/** The other services of a title that comes with one of our plans. */
export function MoreServices() {
  const title = usePageState(({ titleData }) => titleData);
  const hasPlan = usePageState(({ minval }) => !!minval);
  const offers = useOffers(title).filter(({ provider }) => !isPartnerService(provider?.name));
  if (!hasPlan || !offers.length || !isPartnerTitle(title)) return null;
  return <Offers title={title} offers={offers} />;
}

/** The person's own services come first. */
function useOffers(title: TitleRecord): WhereToWatchEntry[] {
  const { selectedProviders } = useSelector(getOnboardingData).ottProviders;
  return useMemo(
    () => sortProvidersByUserPreference(getProviders(title), selectedProviders),
    [title, selectedProviders],
  );
}

type OffersProps = { title: TitleRecord; offers: WhereToWatchEntry[]; heading?: string };

function Offers({ title, offers, heading }: OffersProps) {
  const page = useTitlePage();
  const isVisiblePlayer = usePageState((state) => state.isVisiblePlayer);
  const { source, sourceWidget } = page.params();
  return (
    <WhereToWatchSection
      sectionTitle={heading}
      movieData={title}
      providers={offers}
      source={page.routeName}
      isVisiblePlayer={isVisiblePlayer}
      redirectFromScreen={sourceWidget || source}
    />
  );
}
