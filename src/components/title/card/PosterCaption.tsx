import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { hasNewEpisodes } from '@/utils/title/newEpisodes';
import { getPrimaryLanguage, formatContentType } from '@/utils/title/titleFacts';
import { isFreeOnYouTube } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { useWatchOptions } from '../watch/useWatchOptions';
import { getRowType } from './rowTypes';
import { ProviderText } from '@/components/service/ProviderText';

export function PosterCaption({ title, section }: { title: TitleRecord; section: string }) {
  const serviceNames = useWatchOptions(title).map(({ provider }) => provider?.name ?? '');
  const { isWide, opens } = getRowType(section);
  const hasNewEpisodesTag = hasNewEpisodes(title);
  const contentType = formatContentType(title);
  // If the title has services, the tag for new episodes replaces the type.
  const contentTypeLabel = !serviceNames.length ? contentType : hasNewEpisodesTag ? '' : `${contentType} `;
  return (
    <View style={styles.caption}>
      <AppText text={title.name?.trim()} fontStyle="medium" numberOfLines={3} style={styles.name} />
      {isWide ? (
        <View style={styles.factRow}>
          <AppText text={getPrimaryLanguage(title)} style={styles.fact} />
          {opens === 'trailer' ? (
            <AppText text={formatReleaseDate(title)} style={styles.fact} />
          ) : (
            serviceNames.length > 0 &&
            !isFreeOnYouTube(title) && (
              <>
                <View style={styles.dot} />
                <ProviderText
                  section
                  providers={serviceNames}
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
          label={contentTypeLabel}
          providers={serviceNames}
          isEpisodeData={hasNewEpisodesTag}
          fontStyle="regular"
          providerTextStyle={styles.fact}
        />
      )}
      {hasNewEpisodesTag && (
        <View style={styles.newEpisodesTag}>
          <AppText
            text={UI_TEXT.newEpisodesUpperCaseText}
            fontStyle="medium"
            style={styles.newEpisodesText}
          />
        </View>
      )}
    </View>
  );
}

const formatReleaseDate = ({ release_date }: TitleRecord) =>
  getFormattedDateToDisplay(release_date, 'DD MMM YY') ?? '';

const styles = StyleSheet.create({
  caption: { marginTop: moderateScale(6) },
  name: { color: color.white, fontSize: moderateScale(13) },
  factRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(5) },
  // The negative margin makes up for the space at the start of the next text.
  dot: { width: 4, height: 4, marginRight: -3, borderRadius: 2, backgroundColor: color.separator },
  services: { flexShrink: 1, flexWrap: 'nowrap' },
  fact: { color: color.mutedText, fontSize: moderateScale(11) },
  newEpisodesTag: {
    alignSelf: 'flex-start',
    marginTop: moderateScale(4),
    paddingHorizontal: moderateScale(5),
    paddingVertical: moderateScale(2),
    borderRadius: moderateScale(3),
    backgroundColor: color.tag,
  },
  newEpisodesText: { color: color.white, fontSize: moderateScale(9) },
});
