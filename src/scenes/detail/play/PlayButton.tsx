import { StyleSheet, View } from 'react-native';
import { PlanOfferButton } from '@/components/title/watch/PlanOfferButton';
import { PlayCtaButton } from '@/components/title/watch/PlayCtaButton';
import { SignInToPlayButton } from '@/components/title/watch/SignInToPlayButton';
import { watchButtonStyles } from '@/components/title/watch/WatchButtonFrame';
import { AppText } from '@/components/ui/text/AppText';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { isSingleVideo } from './episodes';
import { playTitle, resumeTitle, openPlansToBuy, openUpgrades } from './playActions';
import { isPlanUnavailable, getMinutesLeft, getPlayButtonState, getProgressBarLength } from './playOffer';
import { getEpisodeLabel } from './playerTitles';
import { usePageState, useTitlePage } from '../TitlePageContext';
import type { TitlePageState } from '../titlePageState';

/** What users can do with a title that our plans include: sign in, subscribe, upgrade, play or resume. */
export function PlayButton() {
  const page = useTitlePage();
  const state = usePageState((wholeState) => wholeState);
  const plansToBuy = state.plansToBuy ?? [];
  switch (getPlayButtonState(state)) {
    case 'pending':
      return <SkeletonBlock wrapperStyle={watchButtonStyles.placeholder} />;
    case 'signIn':
      return <SignInToPlayButton onPress={() => page.navigation.push('SignInOrRegister')} />;
    case 'upgrade':
      return (
        <PlanOfferButton
          title="Upgrade the Plan to Watch"
          onPress={() => openUpgrades(page)}
          isDisabled={isPlanUnavailable(plansToBuy[0])}
        />
      );
    case 'subscribe':
      return (
        <PlanOfferButton
          title="Subscribe to Watch"
          plans={plansToBuy}
          onPress={() => openPlansToBuy(page)}
          isDisabled={isPlanUnavailable(plansToBuy[0])}
        />
      );
    case 'play':
      return (
        <PlayCtaButton title="Play" onPress={() => void playTitle(page)}>
          <PlayButtonCaption state={state} />
        </PlayCtaButton>
      );
    case 'resume':
      return (
        <View>
          <PlayCtaButton title="Resume" onPress={() => void resumeTitle(page)}>
            <PlayButtonCaption state={state} />
          </PlayCtaButton>
          {state.resumePoint && <ProgressBar {...getProgressBarLength(state.resumePoint)} />}
        </View>
      );
    default:
      return null;
  }
}

function PlayButtonCaption({ state }: { state: TitlePageState }) {
  const { titleData, partnerLinks, resumePoint } = state;
  const isSingle = isSingleVideo(titleData);
  // A partner's app doesn't tell us how much the user has watched.
  const minutesLeft = resumePoint && !partnerLinks ? getMinutesLeft(resumePoint) : undefined;
  return (
    <>
      <AppText
        text={titleData.name}
        fontStyle="medium"
        numberOfLines={isSingle && resumePoint ? 2 : 1}
        style={watchButtonStyles.name}
      />
      {!isSingle && (
        <AppText
          text={[getEpisodeLabel(state), minutesLeft !== undefined && `${minutesLeft} mins left`]
            .filter(Boolean)
            .join('  ')}
          numberOfLines={1}
          style={watchButtonStyles.caption}
        />
      )}
    </>
  );
}

const ProgressBar = ({ percent, reachesCorner }: ReturnType<typeof getProgressBarLength>) => (
  <View
    style={[styles.progress, { width: percent ? `${percent}%` : 0.1 }, reachesCorner && styles.roundedEnd]}
  />
);

const styles = StyleSheet.create({
  progress: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    height: moderateScale(4),
    borderBottomLeftRadius: moderateScale(6),
    backgroundColor: color.played,
  },
  roundedEnd: { borderBottomRightRadius: moderateScale(6) },
});
