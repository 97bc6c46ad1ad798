import { memo, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { CardRow, CardSection } from '@/scenes/premium/cards/CardSection';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { BannerShimmer } from '@/scenes/premium/skeletons';
import { BannerSlider } from '@/scenes/premium/slides/BannerSlider';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { isBannerTemplate, isServiceTemplate } from './premiumTemplates';
import { useSectionEntries } from './useSectionEntries';

/** One widget of the Premium tab: slides, or a row of cards under a heading. Renders nothing if it's empty or fails. */
export const SubscriptionWidgetSection = memo(function SubscriptionWidgetSection({
  item: widget,
  changeEmptyWidgetCount,
}: {
  item: PremiumWidgetEntry;
  /** Called with 1 when the widget turns out to be empty, and with -1 when it no longer is, or unmounts. */
  changeEmptyWidgetCount: (change: 1 | -1) => void;
}) {
  const navigation = useAppNavigation();
  const { title = '', section, pin_it, template_name, end_point } = widget;
  const { cards, slides, outcome } = useSectionEntries(widget);
  const isEmpty = outcome === 'empty';
  const handleCardPress = useCardPress('SubscriptionScreen', title);
  useEffect(() => {
    if (!isEmpty) return;
    changeEmptyWidgetCount(1);
    return () => changeEmptyWidgetCount(-1);
  }, [isEmpty, changeEmptyWidgetCount]);
  if (isEmpty || outcome === 'failed') return null;

  if (isBannerTemplate(template_name)) {
    // The key resets the slider if the number of slides changes.
    if (slides.length > 0) return <BannerSlider key={slides.length} page="premium" data={slides} />;
    if (cards.length === 0) return <BannerShimmer />;
    // Without slides, for example if it only contains matches, a banner widget renders as cards. They need a bottom
    // margin, which slides get from their dots.
    return (
      <View style={styles.bannerCards}>
        <CardRow entries={cards} showProvider onPress={handleCardPress} />
      </View>
    );
  }
  // Only banner widgets show slides. "Mix Search" has no placeholder while it loads.
  if (slides.length > 0 || (title.trim() === 'Mix Search' && cards.length === 0)) return null;

  const openAll = () =>
    navigation.push('SubscriptionSeeAll', {
      item: {
        section_title: title,
        section,
        data: cards,
        pin_it,
        template_name,
        end_point,
        extraParams: widget,
      },
    });
  return (
    <CardSection
      title={title}
      entries={cards}
      isServiceRow={isServiceTemplate(template_name)}
      showProvider
      onPress={handleCardPress}
      onSeeAll={openAll}
    />
  );
});

const styles = StyleSheet.create({ bannerCards: { marginBottom: moderateScale(20) } });
