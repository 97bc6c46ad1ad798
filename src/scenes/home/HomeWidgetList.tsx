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

type HomeWidgetListProps = Omit<
  WidgetListProps<HomeWidgetEntry>,
  | 'isFirstBatchDrawn'
  | 'errorKey'
  | 'renderWidget'
  | 'widgetStyle'
  | 'footer'
  | 'shouldDrawMore'
  | 'onDrawMore'
> & {
  isPremiumUser: boolean;
};

const FIRST_WIDGETS = 7;

/** Widgets further down only render and load their content when the user gets close. */
export function HomeWidgetList({ widgets, isPremiumUser, ...list }: HomeWidgetListProps) {
  const { drawn, isFirstBatchDrawn, drawMore } = useWidgetsToRender(widgets, FIRST_WIDGETS);
  const headerRoom = useHeaderHeight();
  return (
    <WidgetList
      {...list}
      widgets={drawn}
      isFirstBatchDrawn={isFirstBatchDrawn}
      shouldDrawMore={isNearEnd}
      onDrawMore={drawMore}
      errorKey="homeerror"
      // Keeps the offer of a plan from covering the last widget.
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
      // A carousel at the top runs under the translucent header, everything else starts below it.
      widgetStyle={({ content_type }, index) =>
        index === 0 &&
        content_type !== HOME_WIDGET_TEMPLATES.HOMESCREEN_FEATURED_WIDGET && { marginTop: headerRoom }
      }
    />
  );
}
