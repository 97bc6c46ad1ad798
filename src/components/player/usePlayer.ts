import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useIsFocused, useNavigation, useRoute } from '@react-navigation/native';
import { meansExpiredSignIn, showLoginRequired } from '@/account/loginRequired';
import { useLogout } from '@/account/useLogout';
import { isAppInFront } from '@/platform/appInFront';
import { onAppStateChange } from '@/platform/appState';
import { onBackKey } from '@/platform/backKey';
import { onConnectionChange } from '@/platform/network';
import { lockLandscape } from '@/platform/orientation';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { hideStatusBar } from '@/platform/statusBar';
import { cast } from '@/platform/video/cast';
import type { VideoSurfaceHandle } from '@/platform/video/VideoSurface';
import { isOffline } from '@/platform/whenConnected';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { logWatchPosition, trackPlaybackFailure, trackWatchTime } from './playbackEvents';
import {
  transitionPlayer,
  initialPlayerState,
  resumeSeconds,
  type PlayerEffect,
  type PlayerEvent,
} from './playerMachine';
import type { VideoPlayerProps } from './playerTypes';
import { playbackErrorReport, reportPlaybackError } from './reportPlaybackError';
import { useCasting } from './useCasting';
import { useShouldPlay } from './useShouldPlay';
import { createWatchTimer } from './createWatchTimer';

const CONTROLS_TIMEOUT = 5000;

/** Runs the player's state machine: sends it events, and performs its effects. */
export function usePlayer(props: VideoPlayerProps) {
  const { uri, isFullScreen = false, progressData } = props;
  const [state, setState] = useState(initialPlayerState);
  const current = useRef(state);
  const host = useRef(props);
  const video = useRef<VideoSurfaceHandle>(null);
  const [clock] = useState(createWatchTimer);
  const [endSession] = useLogout();
  const navigation = useNavigation();
  const { name: pageName } = useRoute();
  const isFocused = useIsFocused();

  const send = useCallback(
    (event: PlayerEvent) => {
      const { isMovie = false, isLastEpisode = false, trailerAutoPlay = false } = host.current;
      const { userId } = getUserData(store.getState());
      const scene = {
        isSignedIn: !!userId,
        isMovie,
        isLastEpisode,
        trailerAutoPlay,
        isOffline: isOffline(),
        now: Date.now(),
        canRenew: !!host.current.renewStream,
      };
      const [next, ...effects] = transitionPlayer(current.current, event, scene);
      current.current = next;
      setState(next);
      effects.forEach(perform);
    },
    // eslint-disable-next-line react-hooks/exhaustive-deps -- `perform` reads what is current when it runs
    [],
  );

  function perform(effect: PlayerEffect) {
    const call = host.current;
    switch (effect.do) {
      case 'seek':
        return video.current?.seek(effect.position, effect.tolerance);
      case 'report':
        return call.onProgress?.(effect);
      case 'cast':
        return void casting.play(call, effect);
      case 'resumeOnReceiver':
        return cast.resume();
      case 'renewStream':
        return void call
          .renewStream?.()
          .then((isGood) =>
            send(isGood ? { type: 'streamRenewed' } : { type: 'streamRefused', message: effect.message }),
          );
      case 'giveUp':
        return call.onError?.();
      case 'reportError':
        return void reportPlaybackError(playbackErrorReport(call, effect.message)).then(async (answer) => {
          if (answer && answer !== 500) send({ type: 'errorReportAccepted' });
          if (await meansExpiredSignIn(answer)) showLoginRequired(() => void endSession());
        });
      case 'trackFailure':
        // Discard the time watched before the failure.
        clock.take();
        return trackPlaybackFailure(call);
      case 'trackWatchTime':
        trackWatchTime(call, clock.take(), effect.isLeaving);
        if (effect.isLeaving) logWatchPosition(call, effect.position, pageName);
        return;
      case 'pickLanguage':
        return call.onPressLanguage?.();
      case 'playNextEpisode':
        return call.onPressNextEpisode?.();
      case 'playSuggestion':
        return call.onPressPlayNextSuggestionMovie?.(effect.title);
      case 'leaveFullScreen':
        return call.onFullScreen?.();
    }
  }

  const casting = useCasting({ isFullScreen, isCastPanelOpen: state.isCastPanelOpen, send });

  const isNew = useRef(true);
  useLayoutEffect(() => {
    if (isFullScreen) {
      send({ type: 'fullScreenEntered', resumeAt: resumeSeconds(progressData) });
      // The stream may arrive after the user has left the app.
      if (!isAppInFront()) send({ type: 'appLeft', isInBackground: false });
      clock.start();
      if (isNew.current) lockLandscape();
    } else {
      send({ type: 'fullScreenLeft' });
    }
    isNew.current = false;
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the resume point only counts on entering
  }, [isFullScreen]);

  // Update after the mode change above, whose events are still about the previous title.
  useLayoutEffect(() => {
    host.current = props;
  });

  useEffect(() => send({ type: 'sourceChanged' }), [uri, send]);

  useEffect(() => {
    if (!isFullScreen) return;
    const swipeBack = (gestureEnabled: boolean) => navigation.setOptions({ gestureEnabled });
    swipeBack(false);
    hideStatusBar(true);
    return () => {
      swipeBack(true);
      hideStatusBar(false);
    };
  }, [isFullScreen, navigation]);

  // When another page covers the player, such as one opened by a link, leave full screen and report the progress.
  const isOnTop = isFullScreen && isFocused;
  useEffect(() => {
    if (!isOnTop) return;
    const leave = () => send({ type: 'leavePressed' });
    const stop = onBackKey(() => {
      leave();
      return true;
    });
    return () => {
      stop();
      leave();
    };
  }, [isOnTop, send]);

  useEffect(
    () =>
      onAppStateChange((app) => {
        if (app === 'background') send({ type: 'appLeft', isInBackground: true });
        else if (app === 'active' && current.current.isFullScreen && !current.current.hasFailed)
          clock.start();
      }),
    [send, clock],
  );

  useEffect(() => onConnectionChange(() => void (!isOffline() && send({ type: 'connected' }))), [send]);

  const isWanted = useShouldPlay(state.status.paused, (left) => {
    if (left === 'app') send({ type: 'appLeft', isInBackground: false });
  });

  const isTrailerRunning = !isFullScreen && !!uri && isWanted && !state.hasFailed;
  useEffect(() => host.current.onTrailerState?.(isTrailerRunning), [isTrailerRunning]);

  const isScreenReaderOn = useIsScreenReaderOn();
  useEffect(() => {
    if (!isScreenReaderOn) return;
    send({ type: 'controlsReached' });
    return () => send({ type: 'controlsLeft' });
  }, [isScreenReaderOn, send]);

  const { hideTimer } = state;
  /** Users who can't see or touch the controls need more time. */
  const needsTime = isScreenReaderOn || state.areControlsInUse;
  useEffect(() => {
    if (!hideTimer || needsTime) return;
    const timer = setTimeout(() => send({ type: 'hideTimeOver' }), CONTROLS_TIMEOUT);
    return () => clearTimeout(timer);
  }, [hideTimer, needsTime, send]);

  return { state, needsTime, isWanted, send, video, casting };
}
