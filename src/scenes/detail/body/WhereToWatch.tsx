import { StyleSheet, View } from 'react-native';
import { useWaysToWatch } from '@/account/plans/useWaysToWatch';
import { AppText } from '@/components/ui/text/AppText';
import { useShowings } from '@/components/title/watch/useShowings';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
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
  if (!title.where_to_watch?.length) return isDataLoaded && !isCardOnly && <NowhereToWatch />;
  // A card may leave out what makes a title playable here.
  const mayBePlayable = !isDataLoaded && isPartnerTitle(title);
  if (hasPlayBlock || mayBePlayable || isOnlyFreeVideo(title)) return null;
  return <Showings title={title} showings={showings} heading="Where to Watch" />;
}

const NowhereToWatch = () => (
  <View style={styles.box}>
    <Image source={IMAGES.information_image} contentFit="contain" style={styles.icon} />
    <View style={styles.textBox}>
      <AppText text={UI_TEXT.currentlyUnavailableText} style={styles.text} />
    </View>
  </View>
);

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

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: moderateScale(10),
    marginTop: moderateScale(16),
    marginHorizontal: PAGE_EDGE,
    borderWidth: 1,
    borderRadius: moderateScale(5),
    borderColor: color.sheetLine,
    backgroundColor: color.background,
  },
  icon: { width: moderateScale(25), height: moderateScale(25) },
  textBox: { flex: 1, paddingHorizontal: moderateScale(10) },
  text: {
    color: color.white,
    fontSize: moderateScale(13),
    lineHeight: moderateScale(18),
    opacity: 0.5,
  },
});
