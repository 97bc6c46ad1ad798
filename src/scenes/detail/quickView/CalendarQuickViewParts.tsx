import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { getPrimaryLanguage, formatContentType } from '@/utils/title/titleFacts';
import { getProvidersLogoUrl } from '@/utils/title/watchOptions';
import { ProviderText } from '@/components/service/ProviderText';
import { useWatchOptions } from '@/components/title/watch/useWatchOptions';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { AppText } from '@/components/ui/text/AppText';
import { DotSeparator } from '@/components/ui/DotSeparator';

/** A line such as "Movie • Hindi • 2026". */
export function CalendarTitleFacts({ title }: { title: TitleRecord }) {
  const facts = [formatContentType(title), getPrimaryLanguage(title), title.release_year].filter(Boolean);
  return (
    <View style={styles.row}>
      {facts.map((fact, index) => (
        <Fragment key={index}>
          {index > 0 && <DotSeparator />}
          <AppText text={fact} style={styles.fact} />
        </Fragment>
      ))}
    </View>
  );
}

/** The title's services, starting with those that the user has selected, and the watchlist button. */
export function CalendarServices({ title, timeSection }: { title: TitleRecord; timeSection?: string }) {
  const [optionWithLogo] = useWatchOptions(title, getProvidersLogoUrl);
  const serviceNames = useWatchOptions(title).map(({ provider }) => provider?.name ?? '');
  return (
    <View style={[styles.row, styles.services]}>
      {optionWithLogo?.provider?.logo_url && (
        <Image source={{ uri: optionWithLogo.provider.logo_url }} contentFit="contain" style={styles.logo} />
      )}
      <ProviderText
        providers={serviceNames}
        fontStyle="regular"
        pageName={SCREENS.NEW}
        container={styles.names}
        providerTextStyle={styles.serviceName}
      />
      <AddToWatchlistButton
        item={title}
        buttonName="infoWatchlist"
        section="calendar"
        timeSection={timeSection}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  fact: { color: color.mutedTextOnWhite, fontSize: moderateScale(13), textTransform: 'capitalize' },
  services: {
    gap: moderateScale(8),
    marginTop: moderateScale(14),
    marginBottom: moderateScale(10),
    marginHorizontal: PAGE_MARGIN,
  },
  logo: { width: 46, height: 26, borderRadius: 4 },
  names: { flex: 1 },
  // The font size only applies to the count after the name. `ProviderText` gives the name the same size.
  serviceName: { color: color.mutedTextOnWhite, fontSize: moderateScale(11), textTransform: 'capitalize' },
});
