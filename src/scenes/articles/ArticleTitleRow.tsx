import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { titleDetailParams } from '@/utils/title/titleDetailParams';
import { getPosterURL, getPrimaryLanguage, kindText } from '@/utils/title/titleFacts';
import { StrimzoRatingCard } from '@/components/title/facts/StrimzoRatingCard';
import { TitleScoreCard } from '@/components/title/facts/TitleScoreCard';
import { EntryRow, type EntryRowProps } from './EntryRow';

type ArticleTitleRowProps = Pick<EntryRowProps, 'place' | 'children'> & { title: TitleRecord };

export function ArticleTitleRow({ title, place, children }: ArticleTitleRowProps) {
  const navigation = useAppNavigation();
  return (
    <EntryRow
      name={title.name}
      picture={getPosterURL(title)}
      place={place}
      facts={[kindText(title), getPrimaryLanguage(title), title.release_year]}
      scores={!!place && <Scores title={title} />}
      text={title.short_synopsis ?? title.full_synopsis}
      onPress={() => navigation.push('MovieDetail', titleDetailParams(title, 'article'))}
    >
      {children}
    </EntryRow>
  );
}

const Scores = ({ title }: { title: TitleRecord }) => (
  <View style={styles.scores}>
    <StrimzoRatingCard rating={title.strimzo_rating} data={title} />
    {!!title.critics_score && <TitleScoreCard rating={title.critics_score} textStyle={styles.score} />}
  </View>
);

const styles = StyleSheet.create({
  scores: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: moderateScale(10),
    rowGap: moderateScale(4),
  },
  score: { fontSize: moderateScale(11) },
});
