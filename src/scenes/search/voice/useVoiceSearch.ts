import { useCallback, useEffect, useRef, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { requestMicrophone } from '@/platform/permissions';
import { platformName } from '@/platform/platformName';
import { speech, type SpeechProblem } from '@/platform/speech';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { createRunTracker } from '@/utils/runTracker';
import { lastQuery } from '../lastQuery';
import { reportSpeech } from '../searchEvents';
import { createVoiceLevels } from './voiceLevels';

const LANGUAGE = 'en-US';
/** How long the user can read the phrase before the modal closes. */
const READING_TIME = 500;
/** How long to listen to silence on iOS, which doesn't stop by itself. */
const SILENCE_TIMEOUT = 3000;

async function ensureMicrophonePermission(): Promise<boolean> {
  if (store.getState().searchResults.searchResults.hasPermission) return true;
  const isGranted = await requestMicrophone().then((answer) => answer === 'granted', fallbackTo(false));
  store.dispatch({ type: 'GET_MIC_PERMISSION', payload: isGranted });
  return isGranted;
}

/** Listens for one phrase at a time, and passes it to `onPhrase`. */
export function useVoiceSearch(onPhrase: (phrase: string) => void) {
  const { name: routeName } = useRoute();
  const [isOpen, setOpen] = useState(false);
  const [isListening, setListening] = useState(false);
  const [phrase, setPhrase] = useState('');
  const [problem, setProblem] = useState<SpeechProblem>();
  const [levels] = useState(createVoiceLevels);
  const [attempts] = useState(createRunTracker);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    void ensureMicrophonePermission();
    return () => {
      attempts.end();
      clearTimeout(timer.current);
      void speech.destroy();
    };
  }, [attempts]);

  const close = useCallback(() => {
    // The microphone must not stay on unseen. Whatever it still hears isn't meant for the app.
    attempts.end();
    clearTimeout(timer.current);
    setOpen(false);
    setListening(false);
    void speech.stop();
  }, [attempts]);

  const start = useCallback(async () => {
    const isCurrent = attempts.begin();
    const whileCurrent =
      <Heard extends unknown[]>(react: (...heard: Heard) => void) =>
      (...heard: Heard) => {
        if (isCurrent()) react(...heard);
      };
    const hear = (heard = '') => {
      setPhrase(heard);
      lastQuery.voice = heard;
      if (heard) setProblem(undefined);
    };
    const fail = (reason: SpeechProblem) => {
      setListening(false);
      setProblem(reason);
    };
    let isHandedOver = false;
    const handOver = (heard: string) => {
      // Report here, because some recognisers only end when they are stopped, and `onEnd` is ignored by then.
      if (!isHandedOver) reportSpeech(heard, routeName);
      isHandedOver = true;
      onPhrase(heard);
      clearTimeout(timer.current);
      timer.current = setTimeout(close, READING_TIME);
    };

    clearTimeout(timer.current);
    let isSilent = false;
    hear('');
    setProblem(undefined);
    setOpen(true);
    setListening(true);
    speech.listen({
      onStart: whileCurrent(() => setListening(true)),
      onPartialResults: whileCurrent(([heard]) => hear(heard)),
      onResults: whileCurrent(([heard]) => {
        // iOS may send an empty result after the phrase.
        if (!heard && isHandedOver) return;
        hear(heard);
        if (!heard) return fail('silence');
        handOver(heard);
      }),
      onVolume: whileCurrent((volume) => {
        levels.rise(volume);
        if (volume >= 1 || isSilent || lastQuery.voice || platformName() !== 'ios') return;
        isSilent = true;
        timer.current = setTimeout(() => {
          if (!lastQuery.voice) void speech.stop();
        }, SILENCE_TIMEOUT);
      }),
      onProblem: whileCurrent(fail),
      onEnd: whileCurrent(() => {
        setListening(false);
        if (isHandedOver) return;
        // Recognisers may give up after some words, which the screen already shows as understood.
        if (lastQuery.voice) return handOver(lastQuery.voice);
        setProblem((known) => known ?? 'silence');
        reportSpeech('', routeName);
      }),
    });

    const isAllowed = await ensureMicrophonePermission();
    if (!isCurrent()) return;
    if (!isAllowed) return fail('refused');
    const hasStarted = await speech.start(LANGUAGE);
    if (!isCurrent()) return;
    if (hasStarted) levels.riseAll();
    else fail('unavailable');
  }, [attempts, close, levels, onPhrase, routeName]);

  return { isOpen, isListening, phrase, problem, heights: levels.heights, start, close };
}
