import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { hasNewEpisodes } from '@/utils/title/newEpisodes';
import { getPrimaryLanguage, formatContentType } from '@/utils/title/titleFacts';
import { isFreeOnYouTube } from '@/utils/title/showings';
import { AppText } from '@/components/ui/text/AppText';
import { useShowings } from '../watch/useShowings';
import { rowSection } from './rowSections';
import { ProviderText } from '@/components/service/ProviderText';

/** The facts under a poster. */
export function PosterCaption({ title, section }: { title: TitleRecord; section: string }) {
  const names = useShowings(title).map(({ provider }) => provider?.name ?? '');
  const { isWide, opens } = rowSection(section);
  const hasNew = hasNewEpisodes(title);
  const kind = formatContentType(title);
  const kindLabel = !names.length ? kind : hasNew ? '' : `${kind} `;
  return (
    <View style={styles.caption}>
      <AppText text={title.name?.trim()} fontStyle="medium" numberOfLines={3} style={styles.name} />
      {isWide ? (
        <View style={styles.row}>
          <AppText text={getPrimaryLanguage(title)} style={styles.fact} />
          {opens === 'trailer' ? (
            <AppText text={releaseDay(title)} style={styles.fact} />
          ) : (
            names.length > 0 &&
            !isFreeOnYouTube(title) && (
              <>
                <View style={styles.dot} />
                <ProviderText
                  section
                  providers={names}
                  fontStyle="regular"
                  container={styles.services}
                  providerTextStyle={styles.fact}
                />
              </>
            )
          )}
        </View>
      ) : (
        <ProviderText
          label={kindLabel}
          providers={names}
          isEpisodeData={hasNew}
          fontStyle="regular"
          providerTextStyle={styles.fact}
        />
      )}
      {hasNew && (
        <View style={styles.newTag}>
          <AppText text={UI_TEXT.newEpisodesUpperCaseText} fontStyle="medium" style={styles.newText} />
        </View>
      )}
    </View>
  );
}

const releaseDay = ({ release_date }: TitleRecord) =>
  getFormattedDateToDisplay(release_date, 'DD MMM YY') ?? '';

const styles = StyleSheet.create({
  caption: { marginTop: moderateScale(6) },
  name: { color: color.white, fontSize: moderateScale(13) },
  row: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(5) },
  // The text after it starts with a space.
  dot: { width: 4, height: 4, marginRight: -3, borderRadius: 2, backgroundColor: color.separator },
  services: { flexShrink: 1, flexWrap: 'nowrap' },
  fact: { color: color.mutedText, fontSize: moderateScale(11) },
  newTag: {
    alignSelf: 'flex-start',
    marginTop: moderateScale(4),
    paddingHorizontal: moderateScale(5),
    paddingVertical: moderateScale(2),
    borderRadius: moderateScale(3),
    backgroundColor: color.tag,
  },
  newText: { color: color.white, fontSize: moderateScale(9) },
});
