import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ExpandableSynopsis } from '@/components/title/ExpandableSynopsis';
import { PosterImage } from '@/components/title/PosterImage';
import { titleAnalyticsRecord } from '@/components/title/synopsisEvents';
import { plainSynopsis } from '@/components/title/synopsisText';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { titleDetailStyles } from '@/components/title/titleDetailStyles';
import { TitleFactsHeader } from '@/components/title/TitleFactsHeader';
import { WhereToWatchSection } from '@/components/title/WhereToWatchSection';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { moderateScale } from '@/theme/scale';
import { getPosterURL } from '@/utils/titleFacts';
import {
  getProviders,
  isFreeOnYouTube,
  isPartnerTitle,
  partnerEntry,
  sortProvidersByUserPreference,
} from '@/utils/titleOffers';
import { usePageState, useTitlePage } from '../TitlePageContext';
import { pressDislike, pressLike, pressShare } from '../titleReactions';
import { ReleasingOnNotice } from './ReleasingOnNotice';

/** What somebody wants to know first: what it is, and how to watch it. */
export function TopBlock() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const { sourceWidget = '' } = page.params();
  // A card knows the short text alone, which the full one begins with.
  const synopsis = title.full_synopsis || title.short_synopsis;
  return (
    <View>
      <PosterImage source={getPosterURL(title, true)} style={titleDetailStyles.backDropImageStyles} />
      <TitleFactsHeader
        data={title}
        providerImage={partnerEntry(title)?.provider?.logo_url}
        mainContainer={[titleDetailStyles.mainContainer, styles.facts]}
      />
      <ReleasingOnNotice date={title.release_date} />
      <View style={styles.synopsis}>
        <ExpandableSynopsis
          shortSynopsis={plainSynopsis(synopsis)}
          fullSynopsis={synopsis}
          storyTitle={title.name}
          sourceName="MovieDetail"
          data={titleAnalyticsRecord(title)}
        />
      </View>
      <TitleActionRow
        data={title}
        section={sourceWidget}
        sourceWidget={sourceWidget}
        onPressLike={() => pressLike(page)}
        onPressDisLike={() => pressDislike(page)}
        onPressShare={() => pressShare(page)}
      />
      <WhereToWatch title={title} />
    </View>
  );
}

/** The services of a title that none of our plans carries; the others are offered by the play block. */
function WhereToWatch({ title }: { title: TitleRecord }) {
  const page = useTitlePage();
  const { selectedProviders } = useSelector(getOnboardingData).ottProviders;
  const { source, sourceWidget } = page.params();
  const offers = title.where_to_watch ?? [];
  const isOnlyFreeVideo = offers.length === 1 && isFreeOnYouTube(title);
  if (!offers.length || isOnlyFreeVideo || isPartnerTitle(title)) return null;
  return (
    <WhereToWatchSection
      sectionTitle="Where to Watch"
      movieData={title}
      providers={sortProvidersByUserPreference(getProviders(title), selectedProviders)}
      source={page.routeName}
      redirectFromScreen={sourceWidget || source}
    />
  );
}

const styles = StyleSheet.create({
  facts: { paddingTop: moderateScale(14) },
  synopsis: { marginTop: moderateScale(14) },
});
