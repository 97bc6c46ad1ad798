import { StyleSheet, View } from 'react-native';
import { ExpandableSynopsis } from '@/components/title/facts/ExpandableSynopsis';
import { createTitleAnalyticsRecord } from '@/components/title/facts/synopsisEvents';
import { MAX_COLLAPSED_LINES, getPlainText } from '@/components/title/facts/synopsisText';
import { SynopsisSkeleton } from '@/components/title/facts/TitleHeaderSkeleton';
import { titleDetailStyles } from '@/components/title/facts/titleDetailStyles';
import { TitleFactsHeader } from '@/components/title/facts/TitleFactsHeader';
import { moderateScale } from '@/theme/scale';
import { FreeTrialExpiryNote } from '../play/FreeTrialExpiryNote';
import { getPlayableWatchOption } from '../play/playability';
import { PlayButton } from '../play/PlayButton';
import { usePageState } from '../TitlePageContext';
import { useRefreshAtRelease } from '../useRefreshAtRelease';
import { ReleasingOnNotice } from './ReleasingOnNotice';

/** The most important facts: what the title is, and whether users can play it here. */
export function TitleOverview() {
  const title = usePageState(({ titleData }) => titleData);
  const isLoading = usePageState((state) => state.loadStatus === 'loading');
  useRefreshAtRelease();
  const serviceLogo = usePageState((state) => getPlayableWatchOption(state)?.provider?.logo_url);
  // Cards only have the short synopsis, which is the beginning of the full one.
  const synopsis = title.full_synopsis || title.short_synopsis;
  return (
    <View>
      <View style={titleDetailStyles.facts}>
        <TitleFactsHeader data={title} providerImage={serviceLogo} />
        <ReleasingOnNotice title={title} />
        <FreeTrialExpiryNote />
        <PlayButton />
      </View>
      <View style={isLoading && styles.pendingSynopsis}>
        {synopsis || !isLoading ? (
          <ExpandableSynopsis
            shortSynopsis={getPlainText(synopsis)}
            fullSynopsis={synopsis}
            storyTitle={title.name}
            sourceName="MovieDetail"
            data={createTitleAnalyticsRecord(title)}
          />
        ) : (
          <SynopsisSkeleton />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  /** The height of a long synopsis, which most titles have. */
  pendingSynopsis: { minHeight: MAX_COLLAPSED_LINES * moderateScale(19) },
});
