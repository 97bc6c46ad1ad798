import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { getPosterURL, getPrimaryLanguage, formatContentType } from '@/utils/title/titleFacts';
import { StrimzoRatingCard } from '@/components/title/facts/StrimzoRatingCard';
import { TitleScoreCard } from '@/components/title/facts/TitleScoreCard';
import { AppText } from '@/components/ui/text/AppText';
import type { PersonEntry } from '@/components/person/openPersonPage';
import { ArticleEntryRow, type ArticleEntryRowProps } from './ArticleEntryRow';

type ArticleTitleRowProps = Pick<ArticleEntryRowProps, 'listNumber' | 'children'> & { title: TitleRecord };

/** A title in a review or listicle. Listicles also show the title's number, scores, cast and crew. */
export function ArticleTitleRow({ title, listNumber, children }: ArticleTitleRowProps) {
  const navigation = useAppNavigation();
  return (
    <ArticleEntryRow
      name={title.name}
      imageUrl={getPosterURL(title)}
      listNumber={listNumber}
      captionParts={[formatContentType(title), getPrimaryLanguage(title), title.release_year]}
      scoresAndCredits={
        !!listNumber && (
          <>
            <Scores title={title} />
            <People title={title} />
          </>
        )
      }
      description={title.short_synopsis || title.full_synopsis}
      onPress={() => navigation.push('MovieDetail', getTitleDetailParams(title, 'article'))}
    >
      {children}
    </ArticleEntryRow>
  );
}

const Scores = ({ title }: { title: TitleRecord }) => (
  <View style={styles.scores}>
    <StrimzoRatingCard rating={title.strimzo_rating} data={title} />
    {!!title.critics_score && <TitleScoreCard rating={title.critics_score} textStyle={styles.score} />}
  </View>
);

const People = ({ title: { casts = [], crews = [] } }: { title: TitleRecord }) => {
  const getCrew = (role: string) => crews.filter(({ role_name }) => role_name === role);
  const lines: [label: string, people: PersonEntry[]][] = [
    [UI_TEXT.castCastText, casts],
    [UI_TEXT.castDirectorText, getCrew('Director')],
    [UI_TEXT.castWriterText, getCrew('Writer')],
  ];
  return lines.map(([label, people]) => {
    const names = people.flatMap(({ cast, crew }) => (cast ?? crew)?.name ?? []).join(', ');
    return names && <AppText key={label} text={label + names} numberOfLines={2} style={styles.people} />;
  });
};

const styles = StyleSheet.create({
  scores: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: moderateScale(10),
    rowGap: moderateScale(4),
  },
  score: { fontSize: moderateScale(11) },
  people: { color: color.mutedText, fontSize: moderateScale(12) },
});
