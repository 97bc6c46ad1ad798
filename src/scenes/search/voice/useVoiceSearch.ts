import { useCallback, useEffect, useRef, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { requestMicrophonePermission } from '@/platform/permissions';
import { platformName } from '@/platform/platformName';
import { speech, type SpeechError } from '@/platform/speech';
import { store } from '@/store/store';
import { fallbackTo } from '@/utils/caughtErrors';
import { createTaskTracker } from '@/utils/taskTracker';
import { lastQuery } from '../lastQuery';
import { reportVoiceSearch, reportUnrecognisedSpeech } from '../searchEvents';
import { createVoiceLevels } from './voiceLevels';

const LANGUAGE = 'en-US';
/** How long the user can read the phrase before the modal closes. */
const READING_TIME = 500;
/** How long to wait for the first words on iOS, which doesn't stop listening by itself. */
const SILENCE_TIMEOUT = 3000;

async function ensureMicrophonePermission(): Promise<boolean> {
  if (store.getState().searchResults.searchResults.hasPermission) return true;
  const isGranted = await requestMicrophonePermission().then(
    (result) => result === 'granted',
    fallbackTo(false),
  );
  store.dispatch({ type: 'GET_MIC_PERMISSION', payload: isGranted });
  return isGranted;
}

/** Listens for one phrase at a time, and passes it to `onPhrase`. */
export function useVoiceSearch(onPhrase: (phrase: string) => void) {
  const { name: routeName } = useRoute();
  const [isOpen, setIsOpen] = useState(false);
  const [isListening, setIsListening] = useState(false);
  const [phrase, setPhrase] = useState('');
  const [error, setError] = useState<SpeechError>();
  const [levels] = useState(createVoiceLevels);
  const [attemptTracker] = useState(createTaskTracker);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    void ensureMicrophonePermission();
    return () => {
      attemptTracker.cancel();
      clearTimeout(timer.current);
      void speech.destroy();
    };
  }, [attemptTracker]);

  const closeModal = useCallback(() => {
    // Don't leave the microphone on while the modal is closed, and ignore results that still arrive.
    attemptTracker.cancel();
    clearTimeout(timer.current);
    setIsOpen(false);
    setIsListening(false);
    void speech.stop();
  }, [attemptTracker]);

  const startListening = useCallback(async () => {
    const isCurrent = attemptTracker.start();
    const ifCurrent =
      <Args extends unknown[]>(handle: (...args: Args) => void) =>
      (...args: Args) => {
        if (isCurrent()) handle(...args);
      };
    const updatePhrase = (newPhrase = '') => {
      setPhrase(newPhrase);
      lastQuery.spoken = newPhrase;
      if (newPhrase) setError(undefined);
    };
    const fail = (newError: SpeechError) => {
      setIsListening(false);
      setError(newError);
    };
    let isSubmitted = false;
    const submitPhrase = (finalPhrase: string) => {
      // Report the phrase here, not in `onEnd`. Some recognisers only end when the modal closes, which is too late.
      if (!isSubmitted) reportVoiceSearch(finalPhrase, routeName);
      isSubmitted = true;
      onPhrase(finalPhrase);
      clearTimeout(timer.current);
      timer.current = setTimeout(closeModal, READING_TIME);
    };

    clearTimeout(timer.current);
    let hasSilenceTimer = false;
    updatePhrase('');
    setError(undefined);
    setIsOpen(true);
    setIsListening(true);
    speech.setHandlers({
      onStart: ifCurrent(() => setIsListening(true)),
      onPartialResults: ifCurrent(([partialPhrase]) => updatePhrase(partialPhrase)),
      onResults: ifCurrent(([finalPhrase]) => {
        // iOS may send an empty result after the phrase.
        if (!finalPhrase && isSubmitted) return;
        updatePhrase(finalPhrase);
        if (!finalPhrase) return fail('silence');
        submitPhrase(finalPhrase);
      }),
      onVolume: ifCurrent((volume) => {
        levels.raiseFor(volume);
        if (volume >= 1 || hasSilenceTimer || lastQuery.spoken || platformName() !== 'ios') return;
        hasSilenceTimer = true;
        timer.current = setTimeout(() => {
          if (!lastQuery.spoken) void speech.stop();
        }, SILENCE_TIMEOUT);
      }),
      onError: ifCurrent(fail),
      onEnd: ifCurrent(() => {
        setIsListening(false);
        if (isSubmitted) return;
        // The recogniser may fail after a few words. Search for them, because the user already sees them.
        if (lastQuery.spoken) return submitPhrase(lastQuery.spoken);
        setError((current) => current ?? 'silence');
        reportUnrecognisedSpeech(routeName);
      }),
    });

    const isAllowed = await ensureMicrophonePermission();
    if (!isCurrent()) return;
    if (!isAllowed) return fail('noMicrophoneAccess');
    const hasStarted = await speech.start(LANGUAGE);
    if (!isCurrent()) return;
    if (hasStarted) levels.raiseAll();
    else fail('unavailable');
  }, [attemptTracker, closeModal, levels, onPhrase, routeName]);

  return { isOpen, isListening, phrase, error, levelHeights: levels.heights, startListening, closeModal };
}
