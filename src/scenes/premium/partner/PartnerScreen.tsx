import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { useWidgetsToRender } from '@/components/widget/useWidgetsToRender';
import { WidgetsOrError } from '@/components/widget/widgetOutcomes';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { pickReturnParams } from '@/components/plan/openPlan';
import { PageContainer } from '@/components/page/PageContainer';
import { HEADER_HEIGHT } from '@/components/page/header/ScreenHeader';
import { CardRowShimmer } from '@/components/title/card/CardRowShimmer';
import type { PartnerWidgetEntry } from '@/constants/premiumWidgets';
import type { ProviderRecord, RankingEntry } from '@/constants/records';
import { BannerShimmer, HeadingShimmer, WidgetListFooterShimmer } from '@/scenes/premium/skeletons';
import { BannerSlider } from '@/scenes/premium/slides/BannerSlider';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { PartnerPlanPromoCard } from './PartnerPlanPromoCard';
import { PartnerUpgradeCard } from './PartnerUpgradeCard';
import { PartnerWidgetSection } from './PartnerWidgetSection';
import { usePartnerOffer } from './usePartnerOffer';
import { usePartnerPage } from './usePartnerPage';

const FIRST_BATCH_SIZE = 3;
const NO_PARTNER: ProviderRecord & { provider?: string } = {};

export function PartnerScreen() {
  const { partnerDetails = NO_PARTNER, seoUrl } = usePageParams<'ChannelPartnerDetails'>();
  const partner = useMemo(
    () => ({ ...partnerDetails, name: partnerDetails.name || partnerDetails.provider }),
    [partnerDetails],
  );
  // A link may switch the open page to another partner. The new key then resets the state.
  return <PartnerPage key={partner.seourl ?? seoUrl} partner={partner} link={seoUrl} />;
}

/** A partner's page: its titles, and an offer if the user's plan doesn't include the partner. */
function PartnerPage({ partner, link }: { partner: ProviderRecord; link?: string }) {
  const navigation = useAppNavigation();
  const params = usePageParams<'ChannelPartnerDetails'>();
  const partnerName = partner.name ?? '';
  const { status, widgets, slides, reload } = usePartnerPage(partner);
  const { visibleCard, showPlanPromo, offer, openOffer, openUpgrade } = usePartnerOffer(partner, link);
  const [emptyWidgets, setEmptyWidgets] = useState<PartnerWidgetEntry[]>([]);
  const nonEmptyWidgets = widgets.filter((widget) => !emptyWidgets.includes(widget));
  const { renderedWidgets, renderMore } = useWidgetsToRender(nonEmptyWidgets, FIRST_BATCH_SIZE);
  useReportScreenView(partnerName);

  const openAll = useCallback(
    ({ section, title: heading, pin_it, template_name }: PartnerWidgetEntry, data: RankingEntry[]) =>
      navigation.push('ChannelPartnerSeeAll', {
        item: { section, title: heading, data, module_name: partner.seourl, pin_it, template_name },
        partnerDetails: partner,
        showPlanPromo,
        ...offer,
        ...pickReturnParams(params),
      }),
    [navigation, partner, showPlanPromo, offer, params],
  );
  const hideEmptyWidget = useCallback(
    (widget: PartnerWidgetEntry) => setEmptyWidgets((previous) => [...previous, widget]),
    [],
  );
  const isFailing = useRef(false);

  return (
    <PageContainer translucent title={partnerName} textTransform="none" onNearEnd={renderMore}>
      {slides ? slides.length > 0 && <BannerSlider page="partner" data={slides} /> : <BannerShimmer />}
      {visibleCard === 'offer' && offer && (
        <PartnerPlanPromoCard partner={partner} offer={offer} onPress={openOffer} style={styles.offer} />
      )}
      {visibleCard === 'upgrade' && (
        <PartnerUpgradeCard title={partnerName} partner={partner} onPress={openUpgrade} />
      )}
      {status === 'loading' && (
        <View style={styles.placeholder}>
          <HeadingShimmer />
          <CardRowShimmer />
          <HeadingShimmer />
          <CardRowShimmer />
        </View>
      )}
      {status === 'failed' && (
        <ErrorView errorKey="partnererror" reason="No widgets" handleTryAgain={() => void reload()} />
      )}
      {status === 'loaded' && nonEmptyWidgets.length === 0 && slides?.length === 0 && <EmptyMessage />}
      {status === 'loaded' && nonEmptyWidgets.length > 0 && (
        <WidgetsOrError
          // The first batch is small enough to render in one go.
          isFirstBatchRendered
          onFailingChange={(isFailingNow) => (isFailing.current = isFailingNow)}
          errorKey="partnererror"
        >
          <View
            style={styles.widgets}
            onLayout={({ nativeEvent }) => {
              if (nativeEvent.layout.height < VISIBLE_HEIGHT && !isFailing.current) renderMore();
            }}
          >
            {widgets.map(
              (widget, index) =>
                renderedWidgets.includes(widget) && (
                  <ErrorBoundary key={index}>
                    <PartnerWidgetSection
                      widget={widget}
                      partner={partner}
                      onSeeAll={openAll}
                      onEmpty={hideEmptyWidget}
                    />
                  </ErrorBoundary>
                ),
            )}
            {renderedWidgets.length < nonEmptyWidgets.length && <WidgetListFooterShimmer />}
          </View>
        </WidgetsOrError>
      )}
    </PageContainer>
  );
}

/** Reports a screen view when the page opens, and again whenever another page covers or uncovers it. */
function useReportScreenView(partnerName: string): void {
  const isFocused = useIsFocused();
  useEffect(() => void analyticsTracker.screenView(`/premium/${partnerName}`), [isFocused, partnerName]);
}

/** A list shorter than this can't be scrolled, so it has to render more widgets without a scroll event. */
const VISIBLE_HEIGHT = layout.SCREEN_HEIGHT - HEADER_HEIGHT;

const styles = StyleSheet.create({
  offer: { marginHorizontal: PAGE_MARGIN, marginTop: moderateScale(14) },
  widgets: { gap: moderateScale(20), marginTop: moderateScale(20) },
  placeholder: { gap: moderateScale(10), marginTop: moderateScale(20), marginLeft: PAGE_MARGIN },
});
