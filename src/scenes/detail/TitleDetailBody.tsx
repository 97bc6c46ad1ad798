import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ErrorView } from '@/components/page/error/ErrorView';
import { NotFoundView } from '@/components/page/error/NotFoundView';
import { TryAgainButton, type TryAgainButtonProps } from '@/components/page/error/TryAgainButton';
import { PageContainer } from '@/components/page/PageContainer';
import { useHasPainted } from '@/components/page/useHasPainted';
import { StickySubscriptionBanner } from '@/components/plan/StickySubscriptionBanner';
import { useRegisterCurrentTitle } from '@/components/plan/currentTitle';
import { PartnerAppBanner } from '@/components/service/PartnerAppBanner';
import { WatchlistSignInPrompt } from '@/components/title/watchlist/WatchlistSignInPrompt';
import { AppText } from '@/components/ui/text/AppText';
import { BlurModal } from '@/components/ui/popup/BlurModal';
import { useOverlayToggles } from '@/components/ui/popup/useOverlayToggles';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { NO_PAYMENT_BANNER } from '@/store/reducers/account';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { DetailSections } from './body/DetailSections';
import { TrailersSectionSkeleton, TitleDetailSkeleton } from './body/DetailSkeleton';
import { TitleActions } from './body/TitleActions';
import { TitleOverview } from './body/TitleOverview';
import { MoreServices, WhereToWatch } from './body/WhereToWatch';
import { loadTitleDetail } from './loadTitleDetail';
import { DetailPlayerBlock } from './play/DetailPlayerBlock';
import { getPlayableWatchOption } from './play/playability';
import { TrackPicker } from './play/TrackPicker';
import type { TitlePage } from './titlePage';
import { usePageState, useTitlePage } from './TitlePageContext';

const PLAYER_HIDDEN_OFFSET = moderateScale(320);

export function TitleDetailBody() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  useRegisterCurrentTitle(title);
  const { name } = title;
  const loadStatus = usePageState((state) => state.loadStatus);
  const isNotFound = usePageState((state) => state.isNotFound);
  const isFullScreen = usePageState((state) => state.isFullScreen);
  const { isShowingAddToWatchList, toggleAddToWatchListDisplay } = useOverlayToggles();
  // Render only the image and the facts at first, so that the page responds to the tap at once.
  const hasPainted = useHasPainted();

  const isPlayerHidden = useRef(false);
  const handleScrollOffset = (offset: number) => {
    const wasHidden = isPlayerHidden.current;
    isPlayerHidden.current = offset > PLAYER_HIDDEN_OFFSET;
    if (isPlayerHidden.current && !wasHidden) stopInlineVideo(page);
  };

  const retryProps = {
    errorKey: 'movieorshowdetailerror',
    reason: usePageState((state) => state.errorMessage),
    handleTryAgain: () => void loadTitleDetail(page),
  };

  return (
    <>
      <PageContainer
        ref={page.container}
        translucent
        title={name}
        textTransform="none"
        isDataLoaded={loadStatus !== 'loading' || !!name}
        hideHeader={isFullScreen}
        scrollEnabled={!isFullScreen}
        edges={isFullScreen ? 'top' : undefined}
        hasOfflineBanner={!isFullScreen}
        handleScroll={({ nativeEvent }) => handleScrollOffset(nativeEvent.contentOffset.y)}
      >
        {loadStatus === 'failed' ? (
          isNotFound ? (
            <NotFoundView subject="title" />
          ) : (
            <ErrorView {...retryProps} />
          )
        ) : loadStatus !== 'loading' || name ? (
          <View>
            <DetailPlayerBlock />
            {/* Hidden, not unmounted, so that the page is unchanged when the user leaves full screen. */}
            <View style={isFullScreen && styles.hidden}>
              <TitleOverview />
              {hasPainted && (
                <>
                  <TitleActions />
                  <WhereToWatch />
                  <MoreServices position="top" />
                  {loadStatus === 'loading' ? (
                    <TrailersSectionSkeleton />
                  ) : loadStatus === 'cardOnly' ? (
                    <MissingSectionsNotice isNotFound={isNotFound} {...retryProps} />
                  ) : (
                    <DetailSections openSignInPrompt={toggleAddToWatchListDisplay} />
                  )}
                </>
              )}
            </View>
          </View>
        ) : (
          <TitleDetailSkeleton />
        )}
      </PageContainer>
      {!isFullScreen && <RecommendedAppBanner />}
      {!isFullScreen && <PaymentSuccessBanner />}
      {isFullScreen && <TrackPicker />}
      {isShowingAddToWatchList && (
        <BlurModal modalVisible isBlur variant="tall" handleCloseAction={toggleAddToWatchListDisplay}>
          <WatchlistSignInPrompt rateThisMovie hideModal={toggleAddToWatchListDisplay} />
        </BlurModal>
      )}
    </>
  );
}

const MissingSectionsNotice = ({
  isNotFound,
  ...retryProps
}: TryAgainButtonProps & { isNotFound: boolean }) => (
  <View style={styles.missingSections}>
    <AppText
      text={
        isNotFound ? 'This title is no longer in our catalogue.' : 'We couldn’t load the rest of this page.'
      }
      style={styles.missingText}
    />
    {!isNotFound && <TryAgainButton {...retryProps} />}
  </View>
);

function stopInlineVideo(page: TitlePage): void {
  if (page.getState().isFullScreen) return;
  if (page.getState().trailerAutoPlay) page.dispatch({ type: 'trailerAutoPlayChanged', isAllowed: false });
  page.player.current?.onPlayPause(true);
}

function RecommendedAppBanner() {
  const watchOption = usePageState(
    (state) => state.loadStatus !== 'loading' && getPlayableWatchOption(state),
  );
  const links = usePageState(({ partnerLinks }) => partnerLinks);
  return watchOption && <PartnerAppBanner watchOption={watchOption} links={links} />;
}

function PaymentSuccessBanner() {
  const { show, planName } = useSelector((state: RootState) => state.paymentReducer.paymentSuccessBanner);
  const { bottom } = useSafeAreaInsets();
  if (!show) return null;
  return (
    <View style={[styles.banner, { marginBottom: bottom }]}>
      <StickySubscriptionBanner
        status="addedSubscription"
        planName={planName}
        onPress={() => dispatchBoth('SET_PAYMENT_SUCCESS_BANNER', NO_PAYMENT_BANNER)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  hidden: { display: 'none' },
  missingSections: { alignItems: 'center', gap: moderateScale(16), marginVertical: moderateScale(40) },
  missingText: { color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
  banner: { position: 'absolute', right: 0, bottom: moderateScale(4), left: 0 },
});
