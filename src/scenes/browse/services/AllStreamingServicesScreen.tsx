import { openService } from '@/components/service/openService';
import { getRankedServices } from '@/components/service/getRankedServices';
import { corvidApi } from '@/api/corvidApi';
import { platformName } from '@/platform/platformName';
import * as smartlook from '@/platform/analytics/smartlook';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { toEntryPage } from '../grid/toEntryPage';
import { useGridList } from '../grid/useGridList';
import { TileGridPage } from './TileGridPage';
import { ServiceCountTile } from './ServiceCountTile';

async function fetchServices(paging: { limit: number; page?: number }) {
  const request = { ...paging, module_name: 'Providers', platform: platformName() };
  const { data: response } = await corvidApi.getPlusStreaming(request);
  return toEntryPage(response?.data.rank && getRankedServices(response.data), response?.data.nextPage);
}

/** Users open this page from the row of services on Home or Search. */
export function AllStreamingServicesScreen() {
  const navigation = useAppNavigation();
  const { source, widgetName = '' } = usePageParams<'AllStreamingServices'>();
  const eventLocation = `/${source === 'searchPage' ? 'search' : 'home'}/${widgetName}/seeAll`;
  const list = useGridList({
    fetchEntries: fetchServices,
    limit: 14,
    step: 5,
    onRequest: () => smartlook.trackNavigation('AllStreamingServices', 'enter'),
  });
  return (
    <TileGridPage
      title="All Streaming Services"
      {...list}
      renderEntry={(service) => (
        <ServiceCountTile
          service={service}
          onPress={(kind) => openService(navigation, service, { eventLocation, kind })}
        />
      )}
    />
  );
}
