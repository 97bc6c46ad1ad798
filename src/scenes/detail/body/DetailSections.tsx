import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { ArticleStrip } from '@/components/article/ArticleStrip';
import { CriticsReviewsSection } from '@/components/review/CriticsReviewsSection';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { createTitleAnalyticsRecord } from '@/components/title/facts/synopsisEvents';
import type { TitleRecord } from '@/constants/records';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { getNews } from '@/utils/articles';
import { getContentType } from '@/utils/title/titleEvents';
import { playEpisode } from '../play/playActions';
import { getInlineTrailerUrl } from '../play/playerSource';
import { CastCrewSection } from '../sections/CastCrewSection';
import { EpisodesSection } from '../sections/EpisodesSection';
import { PhotosStrip } from '../sections/PhotosStrip';
import { SimilarTitlesWidget } from '../sections/SimilarTitlesWidget';
import { TrailersStrip } from '@/components/title/trailer/TrailersStrip';
import { usePageState, useTitlePage } from '../TitlePageContext';
import { DetailAdSlot } from './DetailAdSlot';
import { SimilarSectionPlaceholder } from './DetailSkeleton';
import { ReportProblemButton } from './ReportProblemButton';
import { MoreServices } from './WhereToWatch';

export function DetailSections({ openSignInPrompt }: { openSignInPrompt: () => void }) {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const hasPlan = useHasActiveOrLoadingPlan();
  const { reviews, casts, crews } = title;
  const sections = [
    <Trailers title={title} />,
    // Don't check the content type: web series and TV shows also have episodes.
    !!title.episodes?.length && <Episodes title={title} />,
    !!reviews?.length && (
      <CriticsReviewsSection
        criticsData={reviews}
        selectedItem={title}
        pageName="MovieDetail"
        toggleDisplayModal={openSignInPrompt}
      />
    ),
    // Don't show an ad while the user's plan is loading, because removing it afterwards would shift the page.
    !hasPlan && <DetailAdSlot contentType={page.params().contentType} />,
    <News title={title} />,
    <CastCrewSection title="Cast" data={casts?.filter(({ cast }) => cast?.name)} />,
    <CastCrewSection title="Crew" data={crews?.filter(({ crew }) => crew?.name)} />,
    <PhotosStrip title={title} />,
    <SimilarTitles title={title} />,
    <MoreServices position="end" />,
    <ReportProblemButton />,
  ];
  return (
    <View style={styles.sections}>
      {sections.map((section, index) => (
        <ErrorBoundary key={index}>{section}</ErrorBoundary>
      ))}
    </View>
  );
}

function Trailers({ title }: { title: TitleRecord }) {
  const page = useTitlePage();
  const playingUrl = usePageState((state) =>
    state.isInlineVideoPlaying ? getInlineTrailerUrl(state) : undefined,
  );
  const trailers = title.videos_trailers;
  if (!trailers?.length) return null;
  return (
    <View style={styles.trailers}>
      <TrailersStrip
        data={trailers}
        movieOrShowData={title}
        contentTypeOfSelected={page.params().contentType}
        playingUrl={playingUrl}
      />
    </View>
  );
}

function Episodes({ title }: { title: TitleRecord }) {
  const page = useTitlePage();
  const episodes = usePageState((state) => state.orderedEpisodes);
  return (
    <EpisodesSection
      title={title}
      episodes={episodes}
      onSelect={(episode) => void playEpisode(page, episode)}
    />
  );
}

function News({ title }: { title: TitleRecord }) {
  const articles = useMemo(
    () =>
      getNews(
        title.news?.filter(({ content_type }) => content_type === 'news'),
        /* isFlat */ false,
      ),
    [title.news],
  );
  if (!articles?.length) return null;
  return (
    <ArticleStrip sectionHeading="News" newsItems={articles} pageName="MovieDetail" style={styles.news} />
  );
}

function SimilarTitles({ title }: { title: TitleRecord }) {
  const page = useTitlePage();
  const similarTitles = usePageState((state) => state.similarTitles);
  useRegisterPageTitles(similarTitles);
  const analyticsData = useMemo(() => createTitleAnalyticsRecord(title), [title]);
  if (!similarTitles) return <SimilarSectionPlaceholder />;
  return (
    <SimilarTitlesWidget
      data={similarTitles}
      movieOrShowData={title}
      title={getContentType(title.content_type) === 'show' ? 'Similar Shows' : 'Similar Movies'}
      pageName="SimilarShows"
      analyticsData={analyticsData}
      routeName={page.routeName}
    />
  );
}

const styles = StyleSheet.create({
  sections: { paddingBottom: moderateScale(50) },
  trailers: { marginTop: moderateScale(22), marginLeft: PAGE_MARGIN },
  news: { marginTop: moderateScale(22) },
});
