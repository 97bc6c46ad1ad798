import { StyleSheet, View } from 'react-native';
import { ExpandableSynopsis } from '@/components/title/facts/ExpandableSynopsis';
import { getPlainText } from '@/components/title/facts/synopsisText';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import type { PersonDetailRecord } from '@/constants/records';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { createPersonAnalyticsRecord } from './personPage';

/** A person's biography: a few lines on the page, and the full text in a sheet. */
export function PersonBioSection({ aboutPerson: person }: { aboutPerson: PersonDetailRecord }) {
  const biography = person.full_bio || person.short_bio;
  if (!biography) return null;
  return (
    <View style={styles.section}>
      <SectionTitle text={UI_TEXT.about} style={styles.heading} />
      <ExpandableSynopsis
        shortSynopsis={getPlainText(biography)}
        fullSynopsis={biography}
        storyImage={person.headshot}
        storyTitle={person.name}
        sourceName="ActorDetails"
        data={{
          ...createPersonAnalyticsRecord(person),
          type: person.content_type === 'crew' ? 'crew' : 'cast',
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(14) },
  heading: { marginLeft: PAGE_MARGIN, marginBottom: moderateScale(8) },
});
