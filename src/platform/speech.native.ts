import {
  ExpoSpeechRecognitionModule as recogniser,
  type ExpoSpeechRecognitionErrorCode,
} from 'expo-speech-recognition';
import { logSdkError } from '@/utils/caughtErrors';
import type { Speech, SpeechHandlers, SpeechError } from './speech';
import { callSdk } from './sdkErrors';

const SPEECH_ERRORS: Partial<Record<ExpoSpeechRecognitionErrorCode, SpeechError>> = {
  'not-allowed': 'noMicrophoneAccess',
  'no-speech': 'silence',
  'speech-timeout': 'silence',
  'language-not-supported': 'unsupportedLanguage',
  network: 'offline',
};

let removeHandlers = () => {};

function subscribe(handlers: SpeechHandlers) {
  const subscriptions = [
    recogniser.addListener('speechstart', handlers.onStart),
    recogniser.addListener('result', ({ results, isFinal }) => {
      const transcripts = results.map(({ transcript }) => transcript);
      if (isFinal) handlers.onResults(transcripts);
      else handlers.onPartialResults(transcripts);
    }),
    recogniser.addListener('volumechange', ({ value }) => handlers.onVolume(value)),
    recogniser.addListener('end', handlers.onEnd),
    recogniser.addListener('error', ({ error }) => {
      // "aborted" means that the app itself has stopped speech recognition.
      if (error !== 'aborted') handlers.onError(SPEECH_ERRORS[error] ?? 'unavailable');
    }),
  ];
  removeHandlers = () => subscriptions.forEach((subscription) => subscription.remove());
}

export const speech: Speech = {
  setHandlers: (handlers) => {
    removeHandlers();
    callSdk(() => subscribe(handlers));
  },
  start: async (locale) => {
    try {
      if (!recogniser.isRecognitionAvailable()) return false;
      recogniser.start({
        lang: locale,
        interimResults: true,
        volumeChangeEventOptions: { enabled: true, intervalMillis: 200 },
      });
      return true;
    } catch (error) {
      logSdkError(error);
      return false;
    }
  },
  stop: async () => callSdk(() => recogniser.stop()),
  destroy: async () => {
    removeHandlers();
    callSdk(() => recogniser.abort());
  },
};
