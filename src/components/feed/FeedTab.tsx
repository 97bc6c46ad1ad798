import { useEffect, useState, type ComponentType } from 'react';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { FeedSkeleton } from './FeedSkeleton';

/**
 * Creates a tab with a long feed. The first tap on it shows a skeleton at once. The screen's code loads and renders a
 * moment later.
 */
export function createFeedTab(getScreen: () => ComponentType, delay: number) {
  return function FeedTab() {
    const [isDue, setIsDue] = useState(false);
    useEffect(() => {
      const timer = setTimeout(() => setIsDue(true), delay);
      return () => clearTimeout(timer);
    }, []);
    if (isDue) {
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
