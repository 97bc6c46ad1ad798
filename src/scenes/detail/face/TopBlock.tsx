import { StyleSheet, View } from 'react-native';
import { ExpandableSynopsis } from '@/components/title/ExpandableSynopsis';
import { titleAnalyticsRecord } from '@/components/title/synopsisEvents';
import { plainSynopsis } from '@/components/title/synopsisText';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { titleDetailStyles } from '@/components/title/titleDetailStyles';
import { TitleFactsHeader } from '@/components/title/TitleFactsHeader';
import { moderateScale } from '@/theme/scale';
import { partnerEntry } from '@/utils/titleOffers';
import { DetailPlayerBlock } from '../play/DetailPlayerBlock';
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
  const { sourceWidget = '' } = page.params();
  // A card knows the short text alone, which the full one begins with.
  const synopsis = title.full_synopsis || title.short_synopsis;
  return (
    <View>
      <DetailPlayerBlock />
      <TitleFactsHeader
        data={title}
        providerImage={partnerEntry(title)?.provider?.logo_url}
        mainContainer={[titleDetailStyles.mainContainer, styles.facts]}
      />
      <ReleasingOnNotice date={title.release_date} />
      <View style={styles.play}>
        <FreeTrialExpiryNote />
        <PlayButton />
      </View>
      <ExpandableSynopsis
        shortSynopsis={plainSynopsis(synopsis)}
        fullSynopsis={synopsis}
        storyTitle={title.name}
        sourceName="MovieDetail"
        data={titleAnalyticsRecord(title)}
      />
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
  facts: { paddingTop: moderateScale(14) },
  play: { gap: moderateScale(10), marginVertical: moderateScale(14), marginLeft: moderateScale(10) },
});
