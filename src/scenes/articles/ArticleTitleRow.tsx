import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { titleDetailParams } from '@/utils/title/titleDetailParams';
import { getPosterURL, getPrimaryLanguage, kindText } from '@/utils/title/titleFacts';
import { plainSynopsis } from '@/components/title/facts/synopsisText';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { StrimzoRatingCard } from '@/components/title/facts/StrimzoRatingCard';
import { TitleScoreCard } from '@/components/title/facts/TitleScoreCard';
import { AppText } from '@/components/ui/text/AppText';

type ArticleTitleRowProps = {
  title: TitleRecord;
  /** In a list article. */
  place?: number;
  /** What one can do with the title right here. */
  children?: ReactNode;
};

/** A title that an article speaks of. */
export function ArticleTitleRow({ title, place, children }: ArticleTitleRowProps) {
  const navigation = useAppNavigation();
  const facts = [kindText(title), getPrimaryLanguage(title), title.release_year].filter(Boolean);
  const open = () => navigation.push('MovieDetail', titleDetailParams(title, 'article'));
  return (
    // The poster speaks for the row. As one element the row would hide its rating from screen readers.
    <Touchable isShortcut onPress={open} style={styles.row}>
      <PosterImage
        source={getPosterURL(title)}
        width={moderateScale(66)}
        height={moderateScale(97)}
        borderRadius={moderateScale(5)}
        accessibilityLabel={title.name}
        onPress={open}
      />
      <View style={styles.texts}>
        <AppText
          text={place ? `${place}. ${title.name}` : title.name}
          fontStyle="semiBold"
          numberOfLines={2}
          style={styles.name}
        />
        <AppText text={facts.join(' • ')} style={styles.facts} />
        {!!place && (
          <View style={styles.scores}>
            <StrimzoRatingCard rating={title.strimzo_rating} data={title} />
            {!!title.critics_score && (
              <TitleScoreCard rating={title.critics_score} textStyle={styles.score} />
            )}
          </View>
        )}
        <AppText
          text={plainSynopsis(title.short_synopsis ?? title.full_synopsis)}
          numberOfLines={2}
          style={styles.plot}
        />
        {children}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: moderateScale(12),
    marginBottom: moderateScale(14),
    padding: moderateScale(10),
    borderRadius: moderateScale(8),
    backgroundColor: color.card,
  },
  texts: { flex: 1, justifyContent: 'center', gap: moderateScale(4) },
  name: { color: color.white, fontSize: moderateScale(15) },
  facts: { color: color.mutedText, fontSize: moderateScale(12), textTransform: 'capitalize' },
  scores: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: moderateScale(10),
    rowGap: moderateScale(4),
  },
  score: { fontSize: moderateScale(11) },
  plot: { color: color.softText, fontSize: moderateScale(12), lineHeight: moderateScale(17) },
});
