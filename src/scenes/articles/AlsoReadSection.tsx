import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { corvidApi } from '@/api/corvidApi';
import type { RankingResponse } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getListiclesNews, getNews } from '@/utils/articles';
import { getRankedRecords } from '@/utils/getRankedRecords';
import { ArticleStrip } from '@/components/article/ArticleStrip';
import { ReviewCard } from '@/components/review/ReviewCard';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import type { AlsoReadKind } from './articles';

/** More articles of the same kind, below an article. Renders nothing if there are none. */
export function AlsoReadSection({ articleKey, kind }: { articleKey: string; kind: AlsoReadKind }) {
  const [ranking, setRanking] = useState<RankingResponse>({});
  useLoad(async () => {
    const { data: response } = await corvidApi.getSimilarNewsbySeoURL(articleKey, kind);
    if (response?.data) setRanking(response.data);
    return !!response;
  });
  if (!ranking.rank?.length) return null;
  return (
    <View style={styles.section}>
      <SectionTitle text={UI_TEXT.alsoRead} style={styles.heading} />
      {kind === 'reviews' ? (
        getRankedRecords(ranking, 'review').map((review, index) => <ReviewCard key={index} review={review} />)
      ) : (
        <ArticleStrip
          newsItems={
            kind === 'listicles'
              ? getListiclesNews(getRankedRecords(ranking, 'listicle'))
              : getNews(getRankedRecords(ranking, 'news'))
          }
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Cancels the page's margin, because the rows have their own.
  section: { marginTop: moderateScale(24), marginHorizontal: moderateScale(-16) },
  heading: { marginBottom: moderateScale(14), marginLeft: moderateScale(16) },
});
