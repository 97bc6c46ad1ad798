import { useEffect } from 'react';
import { ScrollView } from 'react-native';
import { MainHeader } from '@/components/MainHeader';
import { ScreenBackground } from '@/components/ScreenBackground';
import { actionDispatch } from '@/context-store/contextStore';
import { useCorvid } from '@/context-store/CorvidContext';
import { useContextStore } from '@/context-store/StoreProvider';
import { HomeWidget } from './HomeWidget';

export function HomeScreen() {
  const { corvid } = useCorvid();
  const { data } = useContextStore((state) => state.home.widgets);
  useEffect(() => {
    void corvid
      .getWidgetList({ menu: 'Home', platform: 'android' })
      .then((answer) =>
        actionDispatch('FETCH_HOME_SCREEN_WIDGET_LIST_SUCCESS', answer.data?.data?.result?.[0]?.active ?? []),
      );
  }, [corvid]);
  return (
    <ScreenBackground showSafeArea>
      <ScrollView>
        {data.map((entry, index) => (
          <HomeWidget key={index} {...entry} template={entry.template_name} routeName="home" />
        ))}
      </ScrollView>
      <MainHeader translucent screenName="HomeScreen" />
    </ScreenBackground>
  );
}
