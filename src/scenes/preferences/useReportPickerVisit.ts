import { useEffect } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { usePageParams } from '@/utils/appNavigation';

/** Reports a screen view, with the page that opened this one. `viewName` is, for example, "genres". */
export function useReportPickerVisit(viewName: string): void {
  // All pickers have these two parameters.
  const { routeName = '', sectionWidget = '' } = usePageParams<'MyGenres'>();
  useEffect(() => {
    const path = `/${viewName}///`;
    void analyticsTracker.screenView(path, `${path}${routeName}/${sectionWidget}`);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- one report for each visit
  }, []);
}
