import { useEffect, useState, type ComponentType } from 'react';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { FeedSkeleton } from './FeedSkeleton';

/**
 * Creates a tab with a long feed. It shows a skeleton immediately, and loads and renders the screen after `delay`
 * milliseconds, so that the tab opens smoothly.
 */
export function createFeedTab(getScreen: () => ComponentType, delay: number) {
  return function FeedTab() {
    const [isReady, setIsReady] = useState(false);
    useEffect(() => {
      const timer = setTimeout(() => setIsReady(true), delay);
      return () => clearTimeout(timer);
    }, []);
    if (isReady) {
      const Screen = getScreen();
      return <Screen />;
    }
    return (
      <ScreenBackground>
        <FeedSkeleton />
      </ScreenBackground>
    );
  };
}
