import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import { CriticsReviewsSection } from '@/components/review/CriticsReviewsSection';
import { ErrorView } from '@/components/page/error/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { StrimzoRatingCard } from '@/components/title/facts/StrimzoRatingCard';
import { TitleScoreCard } from '@/components/title/facts/TitleScoreCard';
import { WatchNowButton } from '@/components/title/watch/WatchNowButton';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { Title } from '@/components/ui/text/Title';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actionDispatch } from '@/context-store/contextStore';
import { movieDataSuccess } from '@/store/actions/titles';
import { store } from '@/store/store';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { getActiveWatchOptions } from '@/utils/title/watchOptions';
import { getPosterURL, getTitleId } from '@/utils/title/titleFacts';
import { toEntryPage } from '../grid/toEntryPage';
import { useGridList } from '../grid/useGridList';

const NO_TITLE: TitleRecord = {};

const ACTION_TYPES = {
  loading: 'INITIATE_FETCH_CRITICS_REVIEW',
  loaded: 'FETCH_CRITICS_REVIEW_SUCCESS',
  failed: 'FETCH_CRITICS_REVIEW_FAILURE',
} as const;

export function CriticReviewsScreen() {
  const { reviewData: title = NO_TITLE } = usePageParams<'Review'>();
  const id = getTitleId(title);
  const navigation = useAppNavigation();
  const { status, entries, tryAgain } = useGridList({
    fetchEntries: async ({ limit }) => {
      if (!id) return { entries: [] };
      const { data: response } = await corvidApi.getCriticsReview({ id, page: 1, limit });
      return toEntryPage(response && (response.data?.result ?? []));
    },
    limit: 20,
    reloadKey: id,
    onRequest: () => void loadFullTitle(title, navigation.isFocused),
  });
  // Update the store's copy of the reviews. No page reads it yet.
  useEffect(() => actionDispatch(ACTION_TYPES[status], entries), [status, entries]);
  return (
    <PageContainer title="Reviews" translucent>
      <TitleSummary title={title} />
      {status === 'loading' && <LoaderOverlay paddingTopForReview />}
      {status === 'failed' && <ErrorView errorKey="reviewserror" handleTryAgain={tryAgain} />}
      {status === 'loaded' && (
        <CriticsReviewsSection selectedItem={title} criticsData={entries} pageName={SCREENS.CRITIC_REVIEWS} />
      )}
    </PageContainer>
  );
}

/** Loads the full title into the store, because the article that opened this page only has part of the title's data. */
async function loadFullTitle(title: TitleRecord, isFocused: () => boolean): Promise<void> {
  const id = getTitleId(title);
  if (!id) return;
  const { data: response } =
    title.content_type === 'movie'
      ? await corvidApi.getMovieDetailsById(id)
      : await corvidApi.getShowDetailsById(id);
  const { movies, shows }: { movies?: TitleRecord[]; shows?: TitleRecord[] } = response?.data ?? {};
  const fullTitle = (movies ?? shows)?.[0];
  if (fullTitle && isFocused()) store.dispatch(movieDataSuccess({ data: fullTitle }));
}

function TitleSummary({ title }: { title: TitleRecord }) {
  const { name: routeName } = useRoute();
  const watchOptionsSheet = useRef<WatchOptionsSheetHandle>(null);
  return (
    <View style={styles.summary}>
      <PosterImage
        source={getPosterURL(title)}
        width={moderateScale(86)}
        height={moderateScale(127)}
        borderRadius={moderateScale(5)}
        placeholderSize={styles.placeholder}
      />
      <View style={styles.facts}>
        <Title text={title.name} />
        <View style={styles.scores}>
          <StrimzoRatingCard rating={title.strimzo_rating} />
          {!!title.critics_score && (
            <TitleScoreCard rating={title.critics_score} textStyle={styles.criticsScore} />
          )}
        </View>
        {getActiveWatchOptions(title).length > 0 && (
          <WatchNowButton
            item={title}
            source={routeName}
            openWatchOptionSheet={(providers) => watchOptionsSheet.current?.show({ providers })}
          />
        )}
      </View>
      <WatchOptionsSheet ref={watchOptionsSheet} />
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { flexDirection: 'row', gap: moderateScale(15), marginHorizontal: PAGE_MARGIN },
  placeholder: { width: moderateScale(56), height: moderateScale(82) },
  facts: { flex: 1, paddingTop: moderateScale(9) },
  scores: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: moderateScale(17),
    rowGap: moderateScale(6),
    marginTop: moderateScale(6),
    marginBottom: moderateScale(16),
  },
  criticsScore: { fontSize: moderateScale(10) },
});
