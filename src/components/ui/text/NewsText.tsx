import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { AccessibilityInfo } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { isAppInFront, onAppInFrontChange } from '@/platform/appInFront';
import { whenNobodyWatches } from '@/utils/watching';
import { AppText, type AppTextProps } from './AppText';

/**
 * Says what has happened, good or bad, aloud too for whoever hears the screen. What a banner says as well is an
 * `AppText`.
 */
export const NewsText = ({ text, ...look }: AppTextProps) => (
  <AppText {...look} text={text} textProps={useNews(`${text ?? ''}`)} />
);

/**
 * Says news of several texts in one go. The view around them takes the answer as its props. The news waits for somebody
 * to be on its page, and is said once.
 */
export function useNews(news: string) {
  const page = useContext(NavigationContext);
  const unsaid = useRef('');
  const tellPhone = useEffectEvent(() => {
    if (!unsaid.current || page?.isFocused() === false || !isAppInFront()) return;
    AccessibilityInfo.announceForAccessibility(unsaid.current);
    unsaid.current = '';
  });
  useEffect(() => {
    unsaid.current = news;
    whenNobodyWatches(() => tellPhone());
    return () => void (unsaid.current = '');
  }, [news]);
  useEffect(() => page?.addListener('focus', () => whenNobodyWatches(() => tellPhone())), [page]);
  useEffect(() => onAppInFrontChange(() => whenNobodyWatches(() => tellPhone())), []);
  // Browsers read out an alert that appears or changes by themselves.
  return ALERT;
}

const ALERT = { accessibilityRole: 'alert' } as const;
