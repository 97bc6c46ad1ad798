import { useSelector } from 'react-redux';
import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getUserData } from '@/store/selectors';
import { IMAGES } from '@/theme/images';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { MenuSection } from './MenuSection';

function reportVideoPlaybackClick(): void {
  const event = 'myprofile_item_selection';
  const [action, label] = ['video_playback_click', 'Video Playback'];
  analyticsTracker.track(event, { eventAction: action, eventLabel: label });
  logREAnalytics(event, {
    event_category: event,
    event_action: action,
    event_label: label,
    formatted_id: '',
    page_name: 'Settings',
  });
}

export function SettingsMenu() {
  const { navigate } = useAppNavigation();
  const { isLogin, contactNumber } = useSelector(getUserData);

  const pages = [
    { title: 'Activate TV', icon: IMAGES.activate_tv, page: isLogin ? 'TVLogin' : 'TVActivationPage' },
    // Alerts go to the account's phone number, so accounts without one don't get this row. Guests can enter a number.
    ...(contactNumber || !isLogin
      ? [
          {
            title: 'Get Alerts On WhatsApp',
            icon: IMAGES.whatsappImg,
            page: isLogin ? 'WhatsappAlert' : 'EnterNoPage',
          } as const,
        ]
      : []),
    { title: 'Video Playback', icon: IMAGES.videoPlayback, page: 'VideoSettings' },
    { title: 'My Languages', icon: IMAGES.languagesSettings, page: 'MyLanguages' },
    { title: 'My Providers', icon: IMAGES.provider, page: 'MyProviders' },
    { title: 'My Genres', icon: IMAGES.mygenres, page: 'MyGenres' },
    { title: 'My Actors', icon: IMAGES.mycasts, page: 'MyCasts' },
    { title: 'My Filmmakers', icon: IMAGES.mycrews, page: 'MyCrews' },
  ] as const;

  const rows = pages.map(({ title, icon, page }) => ({
    title,
    icon,
    onPress() {
      if (page === 'VideoSettings') reportVideoPlaybackClick();
      if (page === 'EnterNoPage') navigate(page, { routeName: 'EnterNoPage', titleName: title });
      else navigate(page, { routeName: 'settings', titleName: title });
    },
  }));
  return <MenuSection title={UI_TEXT.settings} rows={rows} />;
}
