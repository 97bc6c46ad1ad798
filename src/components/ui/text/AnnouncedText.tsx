import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { AccessibilityInfo } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { isAppVisible, onAppVisibilityChange } from '@/platform/appVisibility';
import { whenNoVideoIsPlaying } from '@/utils/playingVideos';
import { AppText, type AppTextProps } from './AppText';

/**
 * Text that screen readers announce when it appears or changes, such as an error. If a banner shows the same message,
 * use `AppText`, because banners are announced too.
 */
export const AnnouncedText = ({ text, ...props }: AppTextProps) => (
  <AppText {...props} text={text} textProps={useAnnouncement(`${text ?? ''}`)} />
);

/**
 * Announces each new message once, when the user is on the page and no video is playing. Returns the props for the view
 * that shows the message, which may consist of several text elements.
 */
export function useAnnouncement(message: string) {
  const page = useContext(NavigationContext);
  const pendingMessage = useRef('');
  const announcePending = useEffectEvent(() => {
    if (!pendingMessage.current || page?.isFocused() === false || !isAppVisible()) return;
    AccessibilityInfo.announceForAccessibility(pendingMessage.current);
    pendingMessage.current = '';
  });
  useEffect(() => {
    pendingMessage.current = message;
    whenNoVideoIsPlaying(() => announcePending());
    return () => void (pendingMessage.current = '');
  }, [message]);
  useEffect(() => page?.addListener('focus', () => whenNoVideoIsPlaying(() => announcePending())), [page]);
  useEffect(() => onAppVisibilityChange(() => whenNoVideoIsPlaying(() => announcePending())), []);
  // Browsers announce new and changed alerts by themselves.
  return ALERT_PROPS;
}

const ALERT_PROPS = { accessibilityRole: 'alert' } as const;
