import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { CardRowShimmer } from '@/components/title/CardRowShimmer';
import { HomeSectionHeader } from '@/components/title/HomeSectionHeader';
import { CardStrip } from '@/components/ui/CardStrip';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { CARD_WIDTH, SubscriptionWidgetCard } from '@/scenes/premium/cards/SubscriptionWidgetCard';
import { useCardPress } from '@/scenes/premium/cards/useCardPress';
import { BannerShimmer, ProviderRowShimmer } from '@/scenes/premium/placeholders';
import { PremiumBannerSlider } from '@/scenes/premium/slides/PremiumBannerSlider';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { isBannerWidget, isServiceRow } from './premiumTemplates';
import { useSectionRows } from './useSectionRows';

const LOGO_WIDTH = 106;

/** One widget of the Premium tab: the slides, or a heading over a row of cards. Without content it takes no room. */
export const SubscriptionWidgetSection = memo(function SubscriptionWidgetSection({
  item: widget,
}: {
  item: PremiumWidgetEntry;
}) {
  const navigation = useAppNavigation();
  const { title = '', section, pin_it, template_name, end_point } = widget;
  const { cards, slides, isEmpty } = useSectionRows(widget);
  const pressCard = useCardPress('SubscriptionScreen', title);
  if (isEmpty) return null;

  if (isBannerWidget(template_name))
    return slides.length > 0 ? <PremiumBannerSlider key={slides.length} data={slides} /> : <BannerShimmer />;
  if (slides.length > 0) return null;

  const isServices = isServiceRow(template_name);
  const openAll = () =>
    navigation.navigate('SubscriptionSeeAll', {
      item: {
        ...{ section_title: title, section, data: cards, pin_it, template_name, end_point },
        extraParams: widget,
      },
    });
  return (
    <>
      <HomeSectionHeader
        title={title}
        showHeader
        seeAll={!isServices}
        handleSeeAll={openAll}
        sectionTitle={styles.heading}
      />
      <View style={isServices ? styles.logos : styles.cards}>
        {cards.length > 0 ? (
          <CardStrip
            data={cards}
            cardWidth={isServices ? LOGO_WIDTH : CARD_WIDTH}
            renderCard={(row, index) => (
              <SubscriptionWidgetCard key={index} item={row} onPress={pressCard} showProvider />
            )}
          />
        ) : (
          <View style={styles.placeholder}>{isServices ? <ProviderRowShimmer /> : <CardRowShimmer />}</View>
        )}
      </View>
    </>
  );
});

const styles = StyleSheet.create({
  heading: { marginTop: 0, marginLeft: moderateScale(15) },
  // Room for two lines of names from the start, so that nothing moves when the cards arrive.
  logos: { height: 60 + moderateScale(10) },
  cards: { height: moderateScale(160), overflow: 'hidden' },
  placeholder: { marginTop: moderateScale(10), marginLeft: moderateScale(15) },
});
