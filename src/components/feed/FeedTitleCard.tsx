import { memo } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import {
  getAllGenresNames,
  getPosterURL,
  getPrimaryLanguage,
  formatContentType,
} from '@/utils/title/titleFacts';
import { AppText } from '@/components/ui/text/AppText';
import { ProviderText } from '@/components/service/ProviderText';
import { TitlePosterCard } from '@/components/title/card/TitlePosterCard';
import { useWatchOptions } from '@/components/title/watch/useWatchOptions';
import { UI_TEXT } from '@/theme/uiText';
import { isFreeToWatch } from '@/utils/title/watchOptions';
import { removeDuplicateNames } from '@/utils/values';
import { CalendarButtons, CalendarFacts } from './CalendarCardParts';
import type { FeedCardProps } from './feedCard';
import { FeedCardButtons } from './FeedCardButtons';
import { feedListStyles as styles } from './feedListStyles';
import { ReasonButton, ReasonPopup, type PopupPosition } from './ReasonPopup';
import { useCardActions } from './useFeedActions';

export const FeedTitleCard = memo(function FeedTitleCard({
  popupPosition,
  ...cardProps
}: Omit<FeedCardProps, 'cardActions'> & { popupPosition?: PopupPosition }) {
  const { title, index, feed } = cardProps;
  const { pageName } = feed;
  const cardActions = useCardActions(feed.actions, title, index);
  const buttonProps = { ...cardProps, cardActions };
  const isInCalendar = pageName === SCREENS.NEW;
  return (
    <Touchable isExtraTouchArea onPress={cardActions.openFromCard} style={styles.card}>
      <TitlePosterCard
        showData={title}
        source={getPosterURL(title)}
        onPress={cardActions.openFromPoster}
        style={styles.poster}
      />
      <View style={styles.facts}>
        <Touchable onPress={cardActions.openFromCard}>
          <AppText
            text={title.name}
            fontStyle="semiBold"
            numberOfLines={2}
            textProps={{ accessibilityLabel: getNameLabel(title) }}
            style={styles.name}
          />
          <KindLine title={title} pageName={pageName} />
          {pageName === SCREENS.FOR_YOU && <ForYouFacts title={title} />}
          {isInCalendar && <CalendarFacts title={title} />}
        </Touchable>
        {isInCalendar ? <CalendarButtons {...buttonProps} /> : <FeedCardButtons {...buttonProps} />}
        {'recommendation_reason' in title && (
          <ReasonButton isOpen={!!popupPosition} onPress={cardActions.toggleReason} />
        )}
      </View>
      {popupPosition && <ReasonPopup reason={title.recommendation_reason} position={popupPosition} />}
    </Touchable>
  );
});

/** Screen readers skip the poster, so the name's label includes what's on the poster: "Free" and the rating. */
const getNameLabel = (title: TitleRecord) =>
  [title.name, isFreeToWatch(title) && UI_TEXT.free, Number(title.strimzo_rating) && title.strimzo_rating]
    .filter(Boolean)
    .join(', ');

/** "Movie · Drama · Crime" on For You, "Movie · Tamil" elsewhere. */
function KindLine({ title, pageName }: { title: TitleRecord; pageName: string }) {
  const kind = formatContentType(title);
  const [, ...genres] = removeDuplicateNames([kind, ...getAllGenresNames(title)]);
  const genresOrLanguage =
    pageName === SCREENS.FOR_YOU ? genres.join(' · ') : !!title.genres?.length && getPrimaryLanguage(title);
  return (
    <AppText numberOfLines={1} style={styles.kindLine}>
      <AppText text={`${kind} `} fontStyle="bold" style={styles.kind} />
      {!!genresOrLanguage && `· ${genresOrLanguage}`}
    </AppText>
  );
}

function ForYouFacts({ title }: { title: TitleRecord }) {
  const serviceNames = useWatchOptions(title).map(({ provider }) => provider!.name!);
  const chips = [getPrimaryLanguage(title), title.release_year].filter(Boolean);
  return (
    <>
      {serviceNames.length > 0 && (
        <ProviderText
          section
          fontStyle="regular"
          pageName={SCREENS.FOR_YOU}
          providers={serviceNames}
          container={styles.services}
        />
      )}
      {chips.length > 0 && (
        <View style={styles.chips}>
          {chips.map((chip, index) => (
            <AppText key={index} text={chip} style={styles.chip} />
          ))}
        </View>
      )}
    </>
  );
}
