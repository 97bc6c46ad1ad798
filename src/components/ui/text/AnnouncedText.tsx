import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { AccessibilityInfo } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { isAppInFront, onAppInFrontChange } from '@/platform/appInFront';
import { whenNoVideoPlays } from '@/utils/playingVideos';
import { AppText, type AppTextProps } from './AppText';

/**
 * Text with news for the user, good or bad, which screen readers also announce. If a banner says the same, use
 * `AppText`.
 */
export const AnnouncedText = ({ text, ...look }: AppTextProps) => (
  <AppText {...look} text={text} textProps={useAnnouncement(`${text ?? ''}`)} />
);

/**
 * Announces the news in several texts at once. The view around them takes the result as its props. Each announcement is
 * made once, and waits for the user to be on the page.
 */
export function useAnnouncement(news: string) {
  const page = useContext(NavigationContext);
  const unsaid = useRef('');
  const tellPhone = useEffectEvent(() => {
    if (!unsaid.current || page?.isFocused() === false || !isAppInFront()) return;
    AccessibilityInfo.announceForAccessibility(unsaid.current);
    unsaid.current = '';
  });
  useEffect(() => {
    unsaid.current = news;
    whenNoVideoPlays(() => tellPhone());
    return () => void (unsaid.current = '');
  }, [news]);
  useEffect(() => page?.addListener('focus', () => whenNoVideoPlays(() => tellPhone())), [page]);
  useEffect(() => onAppInFrontChange(() => whenNoVideoPlays(() => tellPhone())), []);
  // Browsers announce new and changed alerts by themselves.
  return ALERT_PROPS;
}

const ALERT_PROPS = { accessibilityRole: 'alert' } as const;
