import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { AppText } from '@/components/ui/text/AppText';
import { SwitchButton } from '@/components/ui/button/SwitchButton';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { NotificationSectionRow } from './NotificationSectionRow';

const SECTIONS = [
  {
    kind: 'recommendations',
    actionPrefix: 'RECOMMENDATIONS',
    event: 'notifications_recommendations',
    icon: IMAGES.dimond,
    title: 'Recommendations',
    description: 'Notify me when you find shows & movies that match my taste.',
  },
  {
    kind: 'news',
    actionPrefix: 'NEWS',
    event: 'notifications_news',
    icon: IMAGES.radio,
    title: 'News',
    description: 'Notify me when you find news related to stars & shows I like.',
  },
  {
    kind: 'newReleases',
    actionPrefix: 'NEWRELEASE',
    event: 'notifications_newreleases',
    icon: IMAGES.callender,
    title: 'New Release',
    description: 'Notify me when you discover new shows & movies worth watching.',
  },
] as const;
type Section = (typeof SECTIONS)[number];

const formatOnOff = (isOn: boolean) => (isOn ? 'ON' : 'OFF');

function setAllNotifications(isOn: boolean): void {
  // This action only changes the "All Notifications" switch.
  actionDispatch(`TURN_${formatOnOff(isOn)}_ALL_NOTIFICATIONS`, isOn);
  SECTIONS.forEach(({ actionPrefix }) => {
    actionDispatch(`${actionPrefix}_DAILY_${formatOnOff(isOn)}`, isOn);
    actionDispatch(`${actionPrefix}_WEEKLY_${formatOnOff(isOn)}`, isOn);
  });
}

function setNotification(
  { actionPrefix, event }: Section,
  frequency: 'DAILY' | 'WEEKLY',
  isOn: boolean,
): void {
  actionDispatch(`${actionPrefix}_${frequency}_${formatOnOff(isOn)}`, isOn);
  if (!isOn) actionDispatch('TURN_OFF_ALL_NOTIFICATIONS', false);
  analyticsTracker.track(event, { eventAction: frequency.toLowerCase(), eventLabel: String(isOn) });
}

/** Lets users choose notifications. The settings are reset when the app closes. No page opens this screen yet. */
export function NotificationSettingsScreen() {
  const notifications = useContextStore((state) => state.notifications);
  useEffect(() => void analyticsTracker.screenView('/manage notifications'), []);
  return (
    <PageContainer hideHeader>
      <ScreenHeader title="Manage Notifications" />
      <View style={styles.content}>
        <View style={styles.allRow}>
          <AppText text="All Notifications" fontStyle="semiBold" textProps={{ 'aria-hidden': true }} />
          <SwitchButton
            label="All Notifications"
            value={notifications.all}
            onPress={() => setAllNotifications(!notifications.all)}
          />
        </View>
        {SECTIONS.map((section) => {
          const { daily, weekly } = notifications[section.kind];
          return (
            <NotificationSectionRow
              key={section.kind}
              imageIcon={section.icon}
              sectionTitle={section.title}
              description={section.description}
              dailyNotifications={daily}
              weeklyNotifications={weekly}
              onPressDaily={() => setNotification(section, 'DAILY', !daily)}
              onPressWeekly={() => setNotification(section, 'WEEKLY', !weekly)}
            />
          );
        })}
      </View>
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: PAGE_MARGIN },
  allRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: moderateScale(20),
  },
});
