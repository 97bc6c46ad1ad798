import { memo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import type { ProviderRecord } from '@/constants/records';
import * as smartlook from '@/platform/analytics/smartlook';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getLogoUrl } from '@/utils/imageUrls';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { AppText } from '@/components/ui/text/AppText';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { SeeAllHeader } from '@/components/ui/text/SeeAllHeader';
import { OUTCOME_BY_LOAD_STATUS, useReportedOutcome } from '@/components/widget/widgetOutcomes';
import { openService } from './openService';
import { StreamingServicesSkeleton } from './StreamingServicesSkeleton';
import { getFilmCount } from './titleCounts';
import { useStreamingServices } from './useStreamingServices';

type StreamingServicesWidgetProps = {
  title?: string;
  section?: string;
  /** Undefined on `PlusStreamingServiceScreen`, where the logos are round, with names below. */
  source?: 'homePage' | 'searchPage';
};

/** The logos of streaming services, each with its number of films, or of all titles if it has no films. */
export const StreamingServicesWidget = memo(function StreamingServicesWidget({
  title: widgetName,
  section,
  source,
}: StreamingServicesWidgetProps) {
  const navigation = useAppNavigation();
  const { services, status, tryAgain } = useStreamingServices(section);
  const outcome = useReportedOutcome(services.length > 0 ? 'shown' : OUTCOME_BY_LOAD_STATUS[status]);
  const isOnHome = source === 'homePage';
  // Search needs no placeholder, because nothing follows the services there.
  if (outcome === 'loading' && source !== 'searchPage')
    return <StreamingServicesSkeleton hasRectangularLogos={!!source} />;
  if (services.length === 0) {
    if (source) return null;
    return outcome === 'failed' ? (
      <ErrorView errorKey="streamingserviceserror" handleTryAgain={tryAgain} />
    ) : (
      <EmptyMessage />
    );
  }

  const openAll = () => {
    smartlook.trackNavigation('HomeScreen', 'exit');
    navigation.push('AllStreamingServices', { section, source, widgetName });
  };
  const openServicePage = (service: ProviderRecord) => {
    smartlook.trackNavigation('HomeScreen', 'exit');
    openService(navigation, service, {
      eventLocation: `/${isOnHome ? 'home' : 'search'}/${widgetName ?? ''}/`,
    });
  };

  return (
    <View>
      <SeeAllHeader
        title={widgetName}
        onPress={openAll}
        style={styles.header}
        sectionTitleStyle={source === 'searchPage' ? styles.searchHeading : styles.heading}
        seeAllTextStyle={isOnHome && styles.homeSeeAll}
      />
      <FlatList
        horizontal
        data={services}
        keyExtractor={getServiceKey}
        initialNumToRender={6}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.strip}
        renderItem={({ item: service }) => (
          <Touchable
            accessibilityLabel={service.name}
            accessibilityValue={{ text: `${getDisplayedCount(service)} titles` }}
            onPress={() => openServicePage(service)}
            style={styles.service}
          >
            <PosterImage
              source={getLogoUrl(service)}
              normaliseSource={false}
              borderRadius={source ? 6 : 30}
              // With `cover`, a circle would cut off the ends of a wide logo.
              resizeMode={source ? 'cover' : 'contain'}
              style={source ? styles.rectangle : styles.circle}
            />
            {!source && (
              <AppText text={service.name} fontStyle="medium" numberOfLines={1} style={styles.name} />
            )}
            <AppText
              text={source ? getDisplayedCount(service) : `(${getDisplayedCount(service)})`}
              fontStyle="medium"
              style={styles.count}
            />
          </Touchable>
        )}
      />
    </View>
  );
});

const getServiceKey = ({ _id, name }: ProviderRecord, index: number) => _id ?? name ?? `${index}`;
/** A service's page opens with its films, so this is the number of films or, if there are none, of all titles. */
const getDisplayedCount = (service: ProviderRecord) =>
  getFilmCount(service) || service.total_all_published || 0;

const styles = StyleSheet.create({
  header: { marginTop: moderateScale(10) },
  heading: { fontSize: moderateScale(14) },
  searchHeading: { fontSize: moderateScale(16) },
  homeSeeAll: { color: color.softText },
  strip: { gap: 12, paddingHorizontal: PAGE_MARGIN, paddingVertical: moderateScale(10) },
  service: { alignItems: 'center', gap: 6 },
  rectangle: { width: 75, height: 44 },
  circle: { width: 60, height: 60 },
  name: { width: 80, color: color.white, fontSize: moderateScale(11), textAlign: 'center' },
  count: { color: color.softText, fontSize: moderateScale(11), textAlign: 'center' },
});
