import { View } from 'react-native';
import { SCREENS } from '@/constants/screens';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { getProvidersLogoUrl } from '@/utils/title/watchOptions';
import { isEmptyArray } from '@/utils/values';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { AppText } from '@/components/ui/text/AppText';
import { ProviderText } from '@/components/service/ProviderText';
import { useWatchOptions } from '@/components/title/watch/useWatchOptions';
import { TrailerButton } from '@/components/title/trailer/TrailerButton';
import { getCalendarBadges } from './calendarBadges';
import { OutlinedIconButton } from './FeedCardButtons';
import { feedListStyles as styles } from './feedListStyles';
import type { FeedCardProps } from './feedCard';

/** When and where a title is released. */
export function CalendarFacts({ title }: Pick<FeedCardProps, 'title'>) {
  const badges = getCalendarBadges(title);
  return (
    <>
      {badges.length > 0 && (
        <View style={styles.badges}>
          {badges.map((badge) => (
            <AppText key={badge} text={badge} fontStyle="medium" style={styles.badge} />
          ))}
        </View>
      )}
      {!!title.release_year && (
        <AppText
          text={getFormattedDateToDisplay(title.release_date, 'MMM DD, YYYY')}
          fontStyle="medium"
          style={styles.releaseDate}
        />
      )}
      <Services title={title} />
    </>
  );
}

export const CalendarButtons = ({ title, feed, cardActions }: FeedCardProps) => (
  <View style={styles.actions}>
    <AddToWatchlistButton item={title} buttonName="foru" timeSection={feed.getCalendarWeek?.(title)} />
    <OutlinedIconButton
      label="More about this title"
      icon={IMAGES.information_new}
      onPress={cardActions.openCalendarQuickView}
    />
    {!isEmptyArray(title.videos_trailers) && (
      <TrailerButton onPress={cardActions.watchTrailer} style={styles.trailer} />
    )}
  </View>
);

function Services({ title }: Pick<FeedCardProps, 'title'>) {
  const watchOptions = useWatchOptions(title);
  const logoUrl = useWatchOptions(title, getProvidersLogoUrl)[0]?.provider?.logo_url;
  if (watchOptions.length === 0) {
    return title.is_running_in_theaters ? <AppText text="Theatres" style={styles.theatres} /> : null;
  }
  return (
    <View style={styles.calendarServices}>
      {!!logoUrl && <Image source={{ uri: logoUrl }} recyclingKey={logoUrl} style={styles.serviceLogo} />}
      <ProviderText
        section
        fontStyle="regular"
        pageName={SCREENS.NEW}
        providers={watchOptions.map(({ provider }) => provider!.name!)}
      />
    </View>
  );
}
