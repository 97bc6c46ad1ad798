import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';
import { listicleAdCodes, newsAdCodes, reviewAdCodes } from '@/components/ad/adUnits';
import { PageAdBox } from '@/components/ad/PageAdBox';
import { useAlsoReadReport } from '@/components/article/alsoReadImpression';
import { ErrorView } from '@/components/page/error/ErrorView';
import { NotFoundView } from '@/components/page/error/NotFoundView';
import { PageContainer } from '@/components/page/PageContainer';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { useShowings } from '@/components/title/watch/useShowings';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import { AppText } from '@/components/ui/text/AppText';
import { GradientView } from '@/components/ui/picture/GradientView';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { AlsoRead } from './AlsoRead';
import { ArticleBlocks, ArticleText } from './ArticleBlocks';
import { getAlsoReadKind } from './articles';
import { ArticleTitleRow } from './ArticleTitleRow';
import { ListEntries } from './ListEntries';
import { useArticle } from './useArticle';

/** The page for articles of all kinds: news, quizzes, interviews, videos, reviews and listicles. */
export function ArticleScreen() {
  // A link can open another article on a page that is already open.
  return <ArticlePage key={usePageParams<'NewsDetails'>().seoUrl} />;
}

function ArticlePage() {
  const { name: routeName } = useRoute();
  const { kind, key, state, article, head, share, load } = useArticle();
  const { headline, picture, origin, score, title } = head;
  const isMissing = state === 'failed' || state === 'gone';
  const reportAlsoRead = useAlsoReadReport(article, routeName);
  return (
    <PageContainer
      translucent
      // On a small phone, a picture would push "Try Again" out of sight.
      removePadding={!isMissing}
      // Articles without a page on our website have no link to share.
      handleShare={article?.permalink ? share : undefined}
      handleScroll={reportAlsoRead}
    >
      {!isMissing && (
        <PosterImage source={picture} borderRadius={0} style={styles.cover}>
          {/* Keeps the back and share buttons visible on the picture. */}
          <GradientView colors={SHADE} style={styles.shade} />
        </PosterImage>
      )}
      <View style={styles.page}>
        {headline ? (
          <AppText text={headline} fontStyle="bold" style={styles.headline} heading="page" />
        ) : (
          state === 'waiting' && <SkeletonBlock wrapperStyle={styles.headlineSkeleton} />
        )}
        <AppText text={origin} style={styles.origin} />
        {kind === 'review' && score && <Score score={score} />}

        {state === 'waiting' && <TextSkeleton />}
        {state === 'failed' && <ErrorView errorKey="newserror" handleTryAgain={load} />}
        {state === 'gone' && <NotFoundView what="article" />}
        {article && (
          <>
            {!!article.description && <ArticleText content={article.description} />}
            <ArticleBlocks blocks={article.content ?? []} />
            {kind === 'review' && title && (
              <>
                <ArticleTitleRow title={title} />
                <ReviewShowings title={title} />
              </>
            )}
            {article.list && <ListEntries list={article.list} />}
            {routeName !== 'InterviewDetails' && <PageAdBox {...ADS[kind]} />}
            <AlsoRead articleKey={key} kind={getAlsoReadKind(kind, routeName)} />
          </>
        )}
      </View>
    </PageContainer>
  );
}

const ADS = {
  article: { unit: newsAdCodes.mediumRectangle_1, page: 'news_detail' },
  review: { unit: reviewAdCodes.mediumRectangle_1, page: 'review_detail' },
  listicle: { unit: listicleAdCodes.mediumRectangle_1, page: 'listicle_detail' },
};

const SHADE = [withOpacity(color.background, 0.8), withOpacity(color.background, 0)] as const;
const Score = ({ score }: { score: number }) => (
  <View accessible accessibilityLabel={`${score} out of 5`} style={styles.score}>
    <Image source={IMAGES.review_star_icon} contentFit="contain" style={styles.star} />
    <AppText text={score.toFixed(1)} fontStyle="bold" style={styles.scoreText} />
    <AppText text="/ 5" style={styles.scoreOf} />
  </View>
);

function ReviewShowings({ title }: { title: TitleRecord }) {
  const showings = useShowings(title);
  if (showings.length === 0) return null;
  return (
    <View style={styles.showings}>
      <WhereToWatchSection movieData={title} providers={showings} />
    </View>
  );
}

const LINES = [1, 1, 1, 0.6, 1, 1, 0.8];

const TextSkeleton = () => (
  <View style={styles.lines}>
    {LINES.map((part, place) => (
      <SkeletonBlock key={place} wrapperStyle={{ ...styles.line, width: TEXT_WIDTH * part }} />
    ))}
  </View>
);

const TEXT_WIDTH = layout.SCREEN_WIDTH - moderateScale(32);

const styles = StyleSheet.create({
  cover: { width: '100%', aspectRatio: 16 / 10 },
  shade: { position: 'absolute', top: 0, left: 0, right: 0, height: moderateScale(90) },
  page: { flexGrow: 1, padding: moderateScale(16) },
  headline: { color: color.white, fontSize: moderateScale(22), lineHeight: moderateScale(30) },
  headlineSkeleton: { width: TEXT_WIDTH, height: moderateScale(30), borderRadius: 4 },
  origin: {
    marginTop: moderateScale(8),
    marginBottom: moderateScale(18),
    color: color.mutedText,
    fontSize: moderateScale(13),
  },
  score: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(6),
    marginBottom: moderateScale(18),
  },
  star: { width: moderateScale(18), height: moderateScale(18) },
  scoreText: { color: color.white, fontSize: moderateScale(20) },
  scoreOf: { color: color.mutedText, fontSize: moderateScale(14) },
  /** As wide as the screen. */
  showings: { marginHorizontal: -moderateScale(16), marginBottom: moderateScale(16) },
  lines: { gap: moderateScale(12) },
  line: { height: moderateScale(14), borderRadius: 3 },
});
