import type { ReactNode } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { AppText } from '@/components/ui/AppText';
import { SkeletonBlock } from '@/components/ui/SkeletonBlock';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { isPartnerTitle, partnerEntry } from '@/utils/titleOffers';
import { isSinglePiece } from './episodes';
import { playTitle, resumeTitle, subscribeToPlay, upgradePlan } from './playActions';
import { isOfferDisabled, minutesLeft, playButtonForm, progressBar } from './playButtonForm';
import { resumeButtonPlayerTitle } from './playerTitles';
import { usePageState, useTitlePage } from '../TitlePageContext';
import type { TitlePageState } from '../titlePageState';

/** What a person can do with a title that comes with our plans: sign in, subscribe, upgrade, play or resume. */
export function PlayButton() {
  const page = useTitlePage();
  const state = usePageState((whole) => whole);
  const { titleData, minval, allPlansProp } = state;
  if (!partnerEntry(titleData)) return null;
  if (isUndecided(state)) return <SkeletonBlock wrapperStyle={styles.placeholder} />;

  const form = playButtonForm({ ...state, isOnPartnerOtts: isPartnerTitle(titleData) });
  switch (form) {
    case 'signIn':
      return <SignInForm onPress={() => page.navigation.navigate('SignInOrRegister')} />;
    case 'upgrade':
      return (
        <Button onPress={() => upgradePlan(page)} isDisabled={isOfferDisabled(minval)} hasArrow>
          <AppText text="Upgrade the Plan to Watch" fontStyle="semiBold" style={styles.label} />
        </Button>
      );
    case 'subscribe':
      return (
        <Button onPress={() => subscribeToPlay(page)} isDisabled={isOfferDisabled(minval)} hasArrow>
          <AppText text="Subscribe to Watch" fontStyle="semiBold" style={styles.label} />
          <AppText style={styles.caption} numberOfLines={1}>
            {`Choose from ${allPlansProp?.length} packs starting at `}
            <AppText text={minval?.currency_symbol} style={styles.small} />
            {minval?.plan_discount?.price_after_discount}
            <AppText text="per year" style={styles.small} />
          </AppText>
        </Button>
      );
    case 'play':
      return (
        <PlayForm label="Play" onPress={() => void playTitle(page)}>
          <WhatPlays state={state} />
        </PlayForm>
      );
    case 'resume':
      return (
        <View>
          <PlayForm label="Resume" onPress={() => void resumeTitle(page)}>
            <WhatPlays state={state} isResumed />
          </PlayForm>
          <ProgressBar {...progressBar(state.resumePoint)} />
        </View>
      );
    default:
      return null;
  }
}

/** The block keeps its place free until the person's plans and the partner's answer are known. */
const isUndecided = (state: TitlePageState) =>
  state.isSignInButton === null &&
  !state.hasError &&
  (!state.allPlansProp || state.isPlayerDataLoading || state.isLoadingResumeWatchingProp);

type ButtonProps = {
  onPress: () => void;
  isDisabled?: boolean;
  hasArrow?: boolean;
  children: ReactNode;
};

const Button = ({ onPress, isDisabled, hasArrow, children }: ButtonProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    activeOpacity={0.8}
    disabled={isDisabled}
    onPress={onPress}
    style={styles.button}
  >
    <View style={styles.lines}>{children}</View>
    {hasArrow && (
      <Image source={IMAGES.rightNewArrow} contentFit="contain" tintColor={INK} style={styles.arrow} />
    )}
  </TouchableOpacity>
);

type PlayFormProps = { label: string; onPress: () => void; children: ReactNode };

const PlayForm = ({ label, onPress, children }: PlayFormProps) => (
  <TouchableOpacity accessibilityRole="button" activeOpacity={0.8} onPress={onPress} style={styles.button}>
    <Image source={IMAGES.playBlack} contentFit="contain" style={styles.playIcon} />
    <AppText text={label} fontStyle="semiBold" style={styles.label} />
    <View style={styles.divider} />
    <View style={styles.lines}>{children}</View>
  </TouchableOpacity>
);

function WhatPlays({ state, isResumed = false }: { state: TitlePageState; isResumed?: boolean }) {
  const { titleData, partnerLinks, resumePoint } = state;
  const isSingle = isSinglePiece(titleData);
  const minutes = isResumed && !partnerLinks ? minutesLeft(resumePoint) : undefined;
  return (
    <>
      <AppText
        text={titleData.name}
        fontStyle="medium"
        numberOfLines={isSingle && isResumed ? 2 : 1}
        style={styles.name}
      />
      {!isSingle && (
        <AppText
          text={[resumeButtonPlayerTitle(state), minutes !== undefined && `${minutes} mins left`]
            .filter(Boolean)
            .join('  ')}
          numberOfLines={1}
          style={styles.caption}
        />
      )}
    </>
  );
}

const ProgressBar = ({ percent, isFull }: ReturnType<typeof progressBar>) => (
  <View style={[styles.progress, { width: percent ? `${percent}%` : 0.1 }, isFull && styles.fullProgress]} />
);

const SignInForm = ({ onPress }: { onPress: () => void }) => (
  <View>
    <View style={styles.notice}>
      <Image source={IMAGES.information} contentFit="contain" tintColor={ALERT} style={styles.noticeIcon} />
      <AppText text="Sign in required to access content" fontStyle="medium" style={styles.noticeText} />
    </View>
    <TouchableOpacity accessibilityRole="button" activeOpacity={0.8} onPress={onPress} style={styles.button}>
      <View style={styles.signIn}>
        <AppText text="Sign In" fontStyle="semiBold" style={styles.caption} />
        <Image source={IMAGES.rightNewArrow} contentFit="contain" tintColor={INK} style={styles.smallArrow} />
      </View>
      <View style={styles.divider} />
      <AppText text="You will not be able to play this title without signing in" style={styles.reason} />
    </TouchableOpacity>
  </View>
);

const INK = color.background;
const ALERT = '#FF6B6B';

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    width: '94%',
    height: moderateScale(56),
    paddingHorizontal: moderateScale(14),
    borderRadius: moderateScale(6),
    overflow: 'hidden',
    backgroundColor: color.SearchFilterSelectedBg,
  },
  placeholder: { width: '94%', height: moderateScale(56), borderRadius: moderateScale(6) },
  lines: { flex: 1 },
  label: { color: INK, fontSize: moderateScale(16) },
  name: { color: INK, fontSize: moderateScale(14) },
  caption: { color: INK, fontSize: moderateScale(12) },
  small: { color: INK, fontSize: moderateScale(10) },
  arrow: { width: moderateScale(16), height: moderateScale(16) },
  smallArrow: { width: moderateScale(10), height: moderateScale(10), marginLeft: moderateScale(5) },
  playIcon: { width: moderateScale(16), height: moderateScale(16), marginRight: moderateScale(8) },
  divider: {
    width: 1,
    height: moderateScale(28),
    marginHorizontal: moderateScale(12),
    backgroundColor: '#10072155',
  },
  progress: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    height: moderateScale(4),
    borderBottomLeftRadius: moderateScale(6),
    backgroundColor: color.innerColor,
  },
  fullProgress: { borderBottomRightRadius: moderateScale(6) },
  notice: { flexDirection: 'row', alignItems: 'center', marginBottom: moderateScale(8) },
  noticeIcon: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(6) },
  noticeText: { color: ALERT, fontSize: moderateScale(13) },
  signIn: { flexDirection: 'row', alignItems: 'center', width: '21%' },
  reason: { flex: 1, color: INK, fontSize: moderateScale(12) },
});
