import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getPrimaryLanguage, formatContentType } from '@/utils/title/titleFacts';
import { getFirstServiceName } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { DotSeparator } from '@/components/ui/DotSeparator';

type NowPlayingProps = { title?: TitleRecord; hasNext: boolean };

const getFacts = (title?: TitleRecord) =>
  [
    formatContentType(title),
    getFirstServiceName(title),
    getPrimaryLanguage(title),
    title?.release_year,
  ].filter(Boolean);

/** The title whose trailer is playing, above the list of upcoming trailers. */
export function NowPlaying({ title, hasNext }: NowPlayingProps) {
  return (
    <View testID="now-playing" style={styles.container}>
      <AppText text={title?.name} fontStyle="bold" style={styles.name} />
      <View style={styles.facts}>
        {getFacts(title).map((fact, index) => (
          <Fragment key={index}>
            {index > 0 && <DotSeparator />}
            <AppText text={fact} style={styles.fact} />
          </Fragment>
        ))}
      </View>
      {hasNext && <AppText text={UI_TEXT.playingNext} fontStyle="semiBold" style={styles.upNextHeading} />}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { paddingHorizontal: moderateScale(16), paddingVertical: moderateScale(14) },
  name: { color: color.white, fontSize: moderateScale(18) },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', marginTop: moderateScale(4) },
  fact: { color: color.softText, fontSize: moderateScale(13), textTransform: 'capitalize' },
  upNextHeading: { marginTop: moderateScale(22), color: color.white, fontSize: moderateScale(16) },
});
