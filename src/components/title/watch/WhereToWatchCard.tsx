import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { color, withOpacity } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatDateAndWeeks, formatDateDDMMYY } from '@/utils/dates';
import { isValidURL } from '@/utils/urls';
import { getWatchOptionLink, getFutureStartDate } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { reportWatchOptionClick } from './watchOptionEvents';
import { getPriceLabel } from './getPriceLabel';

type WhereToWatchCardProps = {
  item: WhereToWatchEntry;
  /** The card's 0-based position on its page of the carousel. */
  index: number;
  movieData: TitleRecord;
  /** The ID of the last tapped watch option. */
  selectedId?: string;
  handleWatchNow: (watchOption: WhereToWatchEntry) => void;
  source: string;
  redirectFromScreen?: string;
  isVisiblePlayer: boolean;
};

/** A service that has the title. A tap opens the title's page there. */
export const WhereToWatchCard = memo(function WhereToWatchCard({
  item: watchOption,
  index,
  movieData: title,
  selectedId,
  handleWatchNow,
  source,
  redirectFromScreen,
  isVisiblePlayer,
}: WhereToWatchCardProps) {
  const { name: routeName } = useRoute();
  const { name = '' } = watchOption.provider ?? {};
  const price = getPriceLabel(watchOption);
  const logo = (
    <>
      <ServiceLogo service={watchOption.provider} contentFit="contain" style={styles.logo} />
      <View style={styles.divider} />
    </>
  );

  const startDate = getFutureStartDate(watchOption, title);
  if (startDate) {
    return (
      <View aria-label={name} style={[styles.card, styles.upcoming]}>
        {logo}
        <View style={styles.column}>
          <AppText text={formatDateDDMMYY(startDate)} fontStyle="medium" style={styles.caption} />
          <AppText text={formatDateAndWeeks(startDate)} fontStyle="semiBold" style={styles.timeLeft} />
          {!!price && <AppText text={price} style={styles.caption} />}
        </View>
      </View>
    );
  }

  const link = getWatchOptionLink(watchOption);
  const hasWatchNowText = !isVisiblePlayer && isValidURL(link);
  const caption = price || name;
  // With two lines, a single long word would be broken in the middle.
  const maxLines = caption.includes(' ') ? 2 : 1;
  const handlePress = () => {
    reportWatchOptionClick(title, watchOption, { routeName, index, source, redirectFromScreen });
    if (link) void openInAppBrowser(link);
    handleWatchNow(watchOption);
  };
  return (
    <Touchable
      accessibilityLabel={[UI_TEXT.watchNow, name, price].filter(Boolean).join(', ')}
      onPress={handlePress}
      style={[styles.card, !!selectedId && selectedId === watchOption.id && styles.selected]}
    >
      {logo}
      <View style={styles.column}>
        {/* If there is neither a price nor "Watch Now", the name fills the space. */}
        {!!(price || !hasWatchNowText) && (
          <AppText text={caption} numberOfLines={maxLines} style={styles.caption} />
        )}
        {hasWatchNowText && (
          <AppText text={UI_TEXT.watchNow} fontStyle="semiBold" numberOfLines={1} style={styles.watchNow} />
        )}
      </View>
    </Touchable>
  );
});

const CARD_MARGIN = moderateScale(4);
/** Two cards fill the width of the screen. */
const CARD_WIDTH = layout.SCREEN_WIDTH / 2 - PAGE_MARGIN - CARD_MARGIN;

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    width: CARD_WIDTH,
    height: moderateScale(90),
    paddingHorizontal: moderateScale(7),
    margin: CARD_MARGIN,
    borderWidth: 1,
    borderRadius: moderateScale(6),
    borderColor: color.sheetLine,
    backgroundColor: color.background,
  },
  selected: { borderColor: '#4E35A7', backgroundColor: withOpacity(color.background, 0.6) },
  upcoming: { borderColor: color.card, backgroundColor: color.card },
  logo: { width: moderateScale(50), height: moderateScale(40) },
  divider: {
    width: 1,
    height: moderateScale(60),
    marginHorizontal: moderateScale(6),
    backgroundColor: color.captionText,
    opacity: 0.3,
  },
  column: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: moderateScale(4) },
  caption: { color: color.white, fontSize: moderateScale(12), textAlign: 'center' },
  timeLeft: { color: color.white, fontSize: moderateScale(10), textAlign: 'center' },
  watchNow: { color: color.activeText, fontSize: moderateScale(12) },
});
