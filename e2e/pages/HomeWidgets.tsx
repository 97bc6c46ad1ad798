import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import { corvidApi } from '@/api/corvidApi';
import type { HomeWidgetEntry, SubscriptionPlan } from '@/constants/records';
import { HomeWidget } from '@/scenes/home/HomeWidget';
import { store } from '@/store/store';
import { RoutesWithStubs } from './parts/RoutesWithStubs';

/** `?broken=SECTION` adds a widget that fails to render, because its title isn't a string. */
const brokenSection = new URLSearchParams(location.search).get('broken');
const brokenEntry = brokenSection && {
  section: brokenSection,
  title: {} as string,
  template_name: 'movies_widget',
};

/** Renders every widget in the server's list, not only those in view. */
function Widgets() {
  const [entries, setEntries] = useState<HomeWidgetEntry[]>([]);
  useEffect(() => {
    const plans: SubscriptionPlan[] = [
      { plan_code: 'strimzo_plus', name: 'Plus Pack', providers: [{ name: 'ZEE5' }] },
    ];
    store.dispatch({ type: 'FETCH_PLANS_DATA_SUCCESS', payload: plans });
    void corvidApi.getWidgetList({ menu: 'Home', platform: 'android' }).then(({ data: response }) => {
      const fetchedEntries = response?.data?.result?.[0]?.active ?? [];
      setEntries(brokenEntry ? [brokenEntry, ...fetchedEntries] : fetchedEntries);
    });
  }, []);
  return (
    <ScrollView>
      {entries.map((entry, index) => (
        <HomeWidget key={index} {...entry} template={entry.template_name} />
      ))}
    </ScrollView>
  );
}

export const App = () => <RoutesWithStubs start="HomeScreen" screens={{ HomeScreen: Widgets }} />;
