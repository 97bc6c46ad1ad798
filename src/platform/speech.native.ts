import { ExpoSpeechRecognitionModule as recogniser } from 'expo-speech-recognition';
import type { Speech } from './speech';
import { quietly } from './quietly';

let stopListening = () => {};

export const speech: Speech = {
  listen: (handlers) => {
    stopListening();
    const subscriptions = [
      recogniser.addListener('speechstart', handlers.onStart),
      recogniser.addListener('result', ({ results, isFinal }) => {
        const texts = results.map(({ transcript }) => transcript);
        if (isFinal) handlers.onResults(texts);
        else handlers.onPartialResults(texts);
      }),
      recogniser.addListener('volumechange', ({ value }) => handlers.onVolume(value)),
      recogniser.addListener('end', handlers.onEnd),
    ];
    stopListening = () => subscriptions.forEach((subscription) => subscription.remove());
  },
  start: async (locale) => {
    try {
      recogniser.start({
        lang: locale,
        interimResults: true,
        volumeChangeEventOptions: { enabled: true, intervalMillis: 200 },
      });
      return true;
    } catch {
      return false;
    }
  },
  stop: async () => quietly(() => recogniser.stop()),
  destroy: async () => {
    stopListening();
    quietly(() => recogniser.abort());
  },
};
