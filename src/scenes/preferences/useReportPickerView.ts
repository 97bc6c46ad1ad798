import { useEffect } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { usePageParams } from '@/utils/appNavigation';

/** Reports the visit with a word such as "genres", and where the page was opened from. */
export function useReportPickerView(word: string): void {
  const { routeName = '', sectionWidget = '' } = usePageParams<'MyGenres'>();
  useEffect(() => {
    const name = `/${word}///`;
    void analyticsTracker.screenView(name, `${name}${routeName}/${sectionWidget}`);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- one report for each visit
  }, []);
}
