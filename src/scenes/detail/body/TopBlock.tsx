import { StyleSheet, View } from 'react-native';
import { ExpandableSynopsis } from '@/components/title/facts/ExpandableSynopsis';
import { titleAnalyticsRecord } from '@/components/title/facts/synopsisEvents';
import { LINES_OF_LONG_TEXT, plainSynopsis } from '@/components/title/facts/synopsisText';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { SynopsisSkeleton } from '@/components/title/facts/TitleTopSkeleton';
import { titleDetailStyles } from '@/components/title/facts/titleDetailStyles';
import { TitleFactsHeader } from '@/components/title/facts/TitleFactsHeader';
import { moderateScale } from '@/theme/scale';
import { partnerEntry } from '@/utils/title/titleOffers';
import { FreeTrialExpiryNote } from '../play/FreeTrialExpiryNote';
import { PlayButton } from '../play/PlayButton';
import { usePageState, useTitlePage } from '../TitlePageContext';
import { pressDislike, pressLike, pressShare } from '../titleReactions';
import { ReleasingOnNotice } from './ReleasingOnNotice';
import { WhereToWatch } from './WhereToWatch';

/** What somebody wants to know first: what it is, and how to watch it. */
export function TopBlock() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const isDataLoaded = usePageState((state) => state.isDataLoaded);
  const { sourceWidget = '' } = page.params();
  // A card knows the short text alone, which the full one begins with.
  const synopsis = title.full_synopsis || title.short_synopsis;
  return (
    <View>
      <View style={titleDetailStyles.facts}>
        <TitleFactsHeader data={title} providerImage={partnerEntry(title)?.provider?.logo_url} />
        <ReleasingOnNotice date={title.release_date} />
        <FreeTrialExpiryNote />
        <PlayButton />
      </View>
      <View style={!isDataLoaded && styles.comingSynopsis}>
        {synopsis || isDataLoaded ? (
          <ExpandableSynopsis
            shortSynopsis={plainSynopsis(synopsis)}
            fullSynopsis={synopsis}
            storyTitle={title.name}
            sourceName="MovieDetail"
            data={titleAnalyticsRecord(title)}
          />
        ) : (
          <SynopsisSkeleton />
        )}
      </View>
      <TitleActionRow
        data={title}
        section={sourceWidget}
        sourceWidget={sourceWidget}
        onPressLike={() => pressLike(page)}
        onPressDisLike={() => pressDislike(page)}
        onPressShare={() => pressShare(page)}
      />
      <WhereToWatch />
    </View>
  );
}

const styles = StyleSheet.create({
  /** As high as a long text, which most are. */
  comingSynopsis: { minHeight: LINES_OF_LONG_TEXT * moderateScale(19) },
});
