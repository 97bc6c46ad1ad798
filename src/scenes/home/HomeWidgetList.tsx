import { View } from 'react-native';
import { useWidgetsToRender } from '@/components/widget/useWidgetsToRender';
import { isNearEnd } from '@/components/widget/createWidgetViewTracker';
import { WidgetList, type WidgetListProps } from '@/components/widget/WidgetList';
import { BANNER_HEIGHT } from '@/components/plan/StickySubscriptionBanner';
import { HOME_WIDGET_TEMPLATES } from '@/constants/homeWidgets';
import type { HomeWidgetEntry } from '@/constants/records';
import { moderateScale } from '@/theme/scale';
import { HomeWidget } from './HomeWidget';
import { useHeaderHeight } from './useHeaderHeight';

type HomeWidgetListProps = Pick<
  WidgetListProps<HomeWidgetEntry>,
  'ref' | 'widgets' | 'loadCount' | 'onPositionsChange' | 'scrollOffset' | 'onScroll' | 'onRefresh'
> & {
  isPremiumUser: boolean;
};

const FIRST_BATCH_SIZE = 7;

/** Home's widgets. Those further down only render and load when the user gets close. */
export function HomeWidgetList({ widgets, isPremiumUser, ...listProps }: HomeWidgetListProps) {
  const { renderedWidgets, isFirstBatchRendered, renderMore } = useWidgetsToRender(widgets, FIRST_BATCH_SIZE);
  const headerHeight = useHeaderHeight();
  return (
    <WidgetList
      {...listProps}
      widgets={renderedWidgets}
      isFirstBatchRendered={isFirstBatchRendered}
      shouldRenderMore={isNearEnd}
      onRenderMore={renderMore}
      errorKey="homeerror"
      // Keeps the plan offer from covering the last widget.
      footer={!isPremiumUser && <View style={{ height: moderateScale(BANNER_HEIGHT) }} />}
      renderWidget={({ template_name, ad_code, ad_size, ...entry }) => (
        <HomeWidget
          {...entry}
          template={template_name}
          adCode={ad_code}
          adSize={ad_size}
          isPremiumUser={isPremiumUser}
        />
      )}
      // A carousel at the top extends under the translucent header. Everything else starts below it. For a carousel,
      // the server's `content_type` is the same as the template.
      widgetStyle={({ content_type }, index) =>
        index === 0 &&
        content_type !== HOME_WIDGET_TEMPLATES.HOMESCREEN_FEATURED_WIDGET && { marginTop: headerHeight }
      }
    />
  );
}
