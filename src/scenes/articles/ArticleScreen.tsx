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
import { useAlsoReadScrollHandler } from '@/components/article/alsoReadImpression';
import { ErrorView } from '@/components/page/error/ErrorView';
import { NotFoundView } from '@/components/page/error/NotFoundView';
import { PageContainer } from '@/components/page/PageContainer';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { useWatchOptions } from '@/components/title/watch/useWatchOptions';
import { WhereToWatchSection } from '@/components/title/watch/WhereToWatchSection';
import { AppText } from '@/components/ui/text/AppText';
import { GradientView } from '@/components/ui/image/GradientView';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { AlsoReadSection } from './AlsoReadSection';
import { ArticleBlocks, ArticleText } from './ArticleBlocks';
import { getAlsoReadKind } from './articles';
import { ArticleTitleRow } from './ArticleTitleRow';
import { ListicleEntries } from './ListicleEntries';
import { useArticle } from './useArticle';

/** The page for articles of all kinds, such as news, interviews, reviews and listicles. */
export function ArticleScreen() {
  // A link can open another article on the same page. The key then remounts the page.
  return <ArticlePage key={usePageParams<'NewsDetails'>().seoUrl} />;
}

function ArticlePage() {
  const { name: routeName } = useRoute();
  const { kind, articleKey, status, article, header, share, load } = useArticle();
  const { headline, imageUrl, byline, score, title } = header;
  const hasError = status === 'failed' || status === 'notFound';
  const handleScroll = useAlsoReadScrollHandler(article, routeName);
  return (
    <PageContainer
      translucent
      // The cover lies behind the header. Errors have no cover, because it would push "Try Again" off a small screen.
      removePadding={!hasError}
      // Articles without a page on our website have no link to share.
      handleShare={article?.permalink ? share : undefined}
      handleScroll={handleScroll}
    >
      {!hasError && (
        <PosterImage source={imageUrl} borderRadius={0} style={styles.cover}>
          {/* Keeps the back and share buttons visible on the image. */}
          <GradientView colors={SHADE_COLORS} style={styles.shade} />
        </PosterImage>
      )}
      <View style={styles.content}>
        {headline ? (
          <AppText text={headline} fontStyle="bold" style={styles.headline} heading="page" />
        ) : (
          status === 'loading' && <SkeletonBlock wrapperStyle={styles.headlineSkeleton} />
        )}
        <AppText text={byline} style={styles.byline} />
        {kind === 'review' && score && <Score score={score} />}

        {status === 'loading' && <TextSkeleton />}
        {status === 'failed' && <ErrorView errorKey="newserror" handleTryAgain={load} />}
        {status === 'notFound' && <NotFoundView subject="article" />}
        {article && (
          <>
            {!!article.description && <ArticleText content={article.description} />}
            <ArticleBlocks blocks={article.content ?? []} />
            {kind === 'review' && title && (
              <>
                <ArticleTitleRow title={title} />
                <ReviewWatchOptions title={title} />
              </>
            )}
            {article.list && <ListicleEntries list={article.list} />}
            {routeName !== 'InterviewDetails' && <PageAdBox {...ADS[kind]} />}
            <AlsoReadSection articleKey={articleKey} kind={getAlsoReadKind(kind, routeName)} />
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

const SHADE_COLORS = [withOpacity(color.background, 0.8), withOpacity(color.background, 0)] as const;

const Score = ({ score }: { score: number }) => (
  <View accessible accessibilityLabel={`${score} out of 5`} style={styles.score}>
    <Image source={IMAGES.review_star_icon} contentFit="contain" style={styles.star} />
    <AppText text={score.toFixed(1)} fontStyle="bold" style={styles.scoreText} />
    <AppText text="/ 5" style={styles.maxScore} />
  </View>
);

function ReviewWatchOptions({ title }: { title: TitleRecord }) {
  const watchOptions = useWatchOptions(title);
  if (watchOptions.length === 0) return null;
  return (
    <View style={styles.watchOptions}>
      <WhereToWatchSection movieData={title} providers={watchOptions} />
    </View>
  );
}

const SKELETON_LINE_WIDTHS = [1, 1, 1, 0.6, 1, 1, 0.8];

const TextSkeleton = () => (
  <View style={styles.lines}>
    {SKELETON_LINE_WIDTHS.map((width, index) => (
      <SkeletonBlock key={index} wrapperStyle={{ ...styles.line, width: TEXT_WIDTH * width }} />
    ))}
  </View>
);

const TEXT_WIDTH = layout.SCREEN_WIDTH - moderateScale(32);

const styles = StyleSheet.create({
  cover: { width: '100%', aspectRatio: 16 / 10 },
  shade: { position: 'absolute', top: 0, left: 0, right: 0, height: moderateScale(90) },
  content: { flexGrow: 1, padding: moderateScale(16) },
  headline: { color: color.white, fontSize: moderateScale(22), lineHeight: moderateScale(30) },
  headlineSkeleton: { width: TEXT_WIDTH, height: moderateScale(30), borderRadius: 4 },
  byline: {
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
  maxScore: { color: color.mutedText, fontSize: moderateScale(14) },
  // Cancels the padding of `content`.
  watchOptions: { marginHorizontal: -moderateScale(16), marginBottom: moderateScale(16) },
  lines: { gap: moderateScale(12) },
  line: { height: moderateScale(14), borderRadius: 3 },
});
