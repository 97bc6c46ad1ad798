import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { actions } from '@/context-store/actions';
import { actionDispatch } from '@/context-store/contextStore';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { findEmbeddedVideoOption } from '@/utils/title/watchOptions';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { AppText } from '@/components/ui/text/AppText';
import { getRowType } from './card/rowTypes';
import { AddToWatchlistButton } from './watchlist/AddToWatchlistButton';

type TitleActionRowProps = {
  data: TitleRecord;
  onPressLike?: () => void;
  onPressDisLike?: () => void;
  onPressShare?: () => void;
  /** Whether the row is on a white sheet, which has no room for the dislike and share buttons. */
  isOnWhite?: boolean;
  /** The key of the Home row that led here. If its titles are free, there can also be a "Know more" button. */
  section?: string;
  sourceWidget?: string;
  /** Closes the sheet around the row, before "Know more" opens another page. */
  closeSheet?: () => void;
};

/** Buttons to save, like, dislike and share a title, match or tournament. */
export function TitleActionRow({
  data: title,
  onPressLike,
  onPressDisLike,
  onPressShare,
  isOnWhite = false,
  section,
  sourceWidget,
  closeSheet,
}: TitleActionRowProps) {
  const { liked, disliked, addedToWatchList } = useTitleFlags(title);
  const activeStyle = isOnWhite ? styles.activeOnWhite : styles.active;
  // If a free video plays on the title's own page, "Play Now" already opens that page.
  const hasKnowMoreButton = getRowType(section).isFree && !findEmbeddedVideoOption(title);
  return (
    <View style={styles.row}>
      <AddToWatchlistButton
        item={title}
        buttonName={isOnWhite ? 'watchlistOnWhite' : 'watchListButton'}
        buttonWrapperStyle={[styles.button, isOnWhite && styles.onWhite, addedToWatchList && activeStyle]}
      />
      <ActionIconButton
        buttonName={isOnWhite ? 'likeOnWhite' : 'LikeButton'}
        accessibilityLabel={liked ? UI_TEXT.liked : UI_TEXT.like}
        source={IMAGES.likeNewButton}
        isOn={liked}
        onPress={onPressLike}
        style={[styles.button, isOnWhite && styles.onWhite, liked && activeStyle]}
      />
      {!isOnWhite && (
        <>
          <ActionIconButton
            buttonName="DisLikeButton"
            source={IMAGES.closeplus}
            isOn={disliked}
            onPress={onPressDisLike}
            style={[styles.button, disliked && styles.disliked]}
          />
          <ActionIconButton
            buttonName="ShareButton"
            source={IMAGES.shareIcon}
            onPress={onPressShare}
            style={styles.button}
          />
        </>
      )}
      {hasKnowMoreButton && (
        <KnowMoreButton
          title={title}
          sourceWidget={sourceWidget}
          closeSheet={closeSheet}
          isOnWhite={isOnWhite}
        />
      )}
    </View>
  );
}

type KnowMoreButtonProps = {
  title: TitleRecord;
  sourceWidget?: string;
  closeSheet?: () => void;
  isOnWhite: boolean;
};

function KnowMoreButton({ title, sourceWidget, closeSheet, isOnWhite }: KnowMoreButtonProps) {
  const navigation = useAppNavigation();
  const openTitle = () => {
    closeSheet?.();
    actionDispatch(actions.UPDATE_MOVIE_TRAILER_BUTTON, true);
    // Use `push`, because the row may itself be on a `MovieDetail` page.
    navigation.push('MovieDetail', {
      ...getTitleDetailParams(title, 'New Details Page'),
      sourceWidget,
      keywordSearched: '',
    });
  };
  return (
    <Touchable onPress={openTitle} style={styles.knowMoreButton}>
      <Image source={IMAGES.At75m9} contentFit="contain" style={styles.knowMoreIcon} />
      <AppText
        text={UI_TEXT.knowMore}
        fontStyle="medium"
        numberOfLines={3}
        style={[styles.knowMoreText, isOnWhite && styles.knowMoreTextOnWhite]}
      />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: moderateScale(10),
    marginTop: moderateScale(14),
    marginLeft: PAGE_MARGIN,
  },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: moderateScale(60),
    minHeight: moderateScale(50),
    padding: moderateScale(4),
    borderWidth: 0.8,
    borderRadius: moderateScale(5),
    borderColor: color.faintBorder,
  },
  onWhite: { borderWidth: 1.4, borderColor: color.buttonOutline },
  active: { borderColor: color.accent },
  activeOnWhite: { borderColor: color.accentOnWhite },
  disliked: { borderColor: color.disliked },
  knowMoreButton: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(5),
    width: moderateScale(110),
    height: moderateScale(35),
    borderWidth: 1.4,
    borderRadius: moderateScale(18),
    borderColor: color.buttonOutline,
  },
  knowMoreIcon: { width: moderateScale(18), height: moderateScale(18) },
  knowMoreText: { color: color.mutedText, fontSize: moderateScale(12), textAlign: 'center' },
  knowMoreTextOnWhite: { color: color.mutedTextOnWhite },
});
