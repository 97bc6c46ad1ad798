import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useIsFocused, useNavigation, useRoute } from '@react-navigation/native';
import { checkIfSignInExpired, showLoginRequired } from '@/account/loginRequired';
import { useLogout } from '@/account/useLogout';
import { isAppVisible } from '@/platform/appVisibility';
import { onAppStateChange } from '@/platform/appState';
import { onBackKey } from '@/platform/backKey';
import { onConnectionChange } from '@/platform/network';
import { lockLandscape } from '@/platform/orientation';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { setStatusBarHidden } from '@/platform/statusBar';
import { cast } from '@/platform/video/cast';
import type { VideoSurfaceHandle } from '@/platform/video/VideoSurface';
import { isOffline } from '@/platform/whenConnected';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { reportWatchPosition, reportPlaybackFailure, reportWatchTime } from './playbackEvents';
import type { PlayerEffect } from './machine/eventHandlers';
import { initialPlayerState } from './machine/playerState';
import { getResumeSeconds } from './machine/starting';
import { transitionPlayer, type PlayerEvent } from './playerMachine';
import type { VideoPlayerProps } from './playerTypes';
import { createPlaybackErrorReport, sendPlaybackErrorReport } from './playbackErrorReport';
import { useCasting } from './useCasting';
import { useShouldPlay } from './useShouldPlay';
import { createWatchTimer } from './createWatchTimer';

/** The controls hide after this many milliseconds. */
const CONTROLS_TIMEOUT = 5000;

/** Runs the player's state machine: sends it events, and performs its effects. */
export function usePlayer(props: VideoPlayerProps) {
  const { uri, isFullScreen = false, progressData } = props;
  const [state, setState] = useState(initialPlayerState);
  const stateRef = useRef(state);
  const propsRef = useRef(props);
  const surfaceRef = useRef<VideoSurfaceHandle>(null);
  const [watchTimer] = useState(createWatchTimer);
  const [endSession] = useLogout();
  const navigation = useNavigation();
  const { name: routeName } = useRoute();
  const isFocused = useIsFocused();

  const send = useCallback(
    (event: PlayerEvent) => {
      const { isMovie = false, isLastEpisode = false, trailerAutoPlay = false } = propsRef.current;
      const { userId } = getUserData(store.getState());
      const context = {
        isSignedIn: !!userId,
        isMovie,
        isLastEpisode,
        trailerAutoPlay,
        isOffline: isOffline(),
        now: Date.now(),
        canRenewStream: !!propsRef.current.renewStream,
      };
      const [next, ...effects] = transitionPlayer(stateRef.current, event, context);
      stateRef.current = next;
      setState(next);
      effects.forEach(performEffect);
    },
    // eslint-disable-next-line react-hooks/exhaustive-deps -- `performEffect` reads the current props from a ref
    [],
  );

  function performEffect(effect: PlayerEffect) {
    const hostProps = propsRef.current;
    switch (effect.do) {
      case 'seek':
        return surfaceRef.current?.seek(effect.position, effect.tolerance);
      case 'reportProgress':
        return hostProps.onProgress?.(effect);
      case 'playOnTv':
        return void casting.play(hostProps, effect);
      case 'resumeOnTv':
        return cast.resume();
      case 'renewStream':
        return void hostProps
          .renewStream?.()
          .then((isRenewed) =>
            send(isRenewed ? { type: 'streamRenewed' } : { type: 'streamRefused', message: effect.message }),
          );
      case 'reportFailureToHost':
        return hostProps.onError?.();
      case 'reportFailureToServer':
        return void sendPlaybackErrorReport(createPlaybackErrorReport(hostProps, effect.message)).then(
          async (status) => {
            // A 500 means that the server hasn't accepted the report, so the next error is still reported.
            if (status && status !== 500) send({ type: 'errorReportAccepted' });
            if (await checkIfSignInExpired(status)) showLoginRequired(() => void endSession());
          },
        );
      case 'reportFailureToAnalytics':
        // Reset the timer, so that the time before the failure isn't reported.
        watchTimer.stopAndGetSeconds();
        return reportPlaybackFailure(hostProps);
      case 'reportWatchTime':
        reportWatchTime(hostProps, watchTimer.stopAndGetSeconds(), effect.isLeaving);
        if (effect.isLeaving) reportWatchPosition(hostProps, effect.position, routeName);
        return;
      case 'pickLanguage':
        return hostProps.onPressLanguage?.();
      case 'playNextEpisode':
        return hostProps.onPressNextEpisode?.();
      case 'playSuggestion':
        return hostProps.onPressPlayNextSuggestionMovie?.(effect.title);
      case 'leaveFullScreen':
        return hostProps.onFullScreen?.();
    }
  }

  const casting = useCasting({ isFullScreen, isCastingPanelOpen: state.isCastingPanelOpen, send });

  const isFirstRender = useRef(true);
  useLayoutEffect(() => {
    if (isFullScreen) {
      send({ type: 'fullScreenEntered', resumeAt: getResumeSeconds(progressData) });
      // The stream can take a while to load, so the user may have left the app before full screen opens.
      if (!isAppVisible()) send({ type: 'appLeft', isInBackground: false });
      watchTimer.start();
      // If the player enters full screen later, its host component rotates the phone.
      if (isFirstRender.current) lockLandscape();
    } else {
      send({ type: 'fullScreenLeft' });
    }
    isFirstRender.current = false;
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the resume point is only used on entering
  }, [isFullScreen]);

  // Update the props after the effect above, because its events still belong to the previous title.
  useLayoutEffect(() => {
    propsRef.current = props;
  });

  useEffect(() => send({ type: 'sourceChanged' }), [uri, send]);

  useEffect(() => {
    if (!isFullScreen) return;
    const setSwipeBackEnabled = (gestureEnabled: boolean) => navigation.setOptions({ gestureEnabled });
    setSwipeBackEnabled(false);
    setStatusBarHidden(true);
    return () => {
      setSwipeBackEnabled(true);
      setStatusBarHidden(false);
    };
  }, [isFullScreen, navigation]);

  // When another page covers the player, such as one opened by a link, leave full screen and report the progress.
  const isFullScreenAndFocused = isFullScreen && isFocused;
  useEffect(() => {
    if (!isFullScreenAndFocused) return;
    const leave = () => send({ type: 'exitRequested' });
    const unsubscribe = onBackKey(() => {
      leave();
      return true;
    });
    return () => {
      unsubscribe();
      leave();
    };
  }, [isFullScreenAndFocused, send]);

  useEffect(
    () =>
      onAppStateChange((appState) => {
        if (appState === 'background') send({ type: 'appLeft', isInBackground: true });
        else if (
          appState === 'active' &&
          stateRef.current.isFullScreen &&
          !stateRef.current.isSourceUnplayable
        )
          watchTimer.start();
      }),
    [send, watchTimer],
  );

  useEffect(
    () => onConnectionChange(() => void (!isOffline() && send({ type: 'connectionAvailable' }))),
    [send],
  );

  const shouldPlay = useShouldPlay({
    isPaused: state.status.paused,
    onLeave: (scope) => {
      if (scope === 'app') send({ type: 'appLeft', isInBackground: false });
    },
  });

  const isTrailerPlaying = !isFullScreen && !!uri && shouldPlay && !state.isSourceUnplayable;
  useEffect(() => propsRef.current.onTrailerPlayingChange?.(isTrailerPlaying), [isTrailerPlaying]);

  const isScreenReaderOn = useIsScreenReaderOn();
  useEffect(() => {
    if (!isScreenReaderOn) return;
    send({ type: 'controlsUseStarted' });
    return () => send({ type: 'controlsUseEnded' });
  }, [isScreenReaderOn, send]);

  const { hideTimerId } = state;
  /** Users who can't see or touch the controls need more time. */
  const needsMoreTime = isScreenReaderOn || state.areControlsInUse;
  useEffect(() => {
    if (!hideTimerId || needsMoreTime) return;
    const timer = setTimeout(() => send({ type: 'hideTimerEnded' }), CONTROLS_TIMEOUT);
    return () => clearTimeout(timer);
  }, [hideTimerId, needsMoreTime, send]);

  return { state, needsMoreTime, shouldPlay, send, surfaceRef, casting };
}
