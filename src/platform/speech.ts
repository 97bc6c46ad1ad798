import { logIfBug } from '@/utils/caughtErrors';
import { device } from './browser/device';
import { element, mountOverApp } from './browser/sheet';

/** Why speech recognition failed. */
export type SpeechProblem = 'refused' | 'silence' | 'language' | 'offline' | 'unavailable';

export type SpeechHandlers = {
  onStart: () => void;
  onPartialResults: (texts: string[]) => void;
  onResults: (texts: string[]) => void;
  /** From -2 to 10. Values below 0 are inaudible. */
  onVolume: (level: number) => void;
  /** `onEnd` follows. */
  onProblem: (problem: SpeechProblem) => void;
  onEnd: () => void;
};

export type Speech = {
  /** There is only one listener. A new one replaces it. */
  listen(handlers: SpeechHandlers): void;
  /** Returns whether recognition has started. Some phones don't support it. */
  start(locale: string): Promise<boolean>;
  stop(): Promise<void>;
  /** Stops recognition and removes the listener. */
  destroy(): Promise<void>;
};

let handlers: SpeechHandlers | undefined;
let listening = false;
let isMissing = false;
let recogniser: BrowserRecogniser | undefined;
let closeTypedSpeech = () => {};

export const speech: Speech = {
  listen: (newHandlers) => {
    handlers = newHandlers;
  },
  start: async (locale) => {
    if (isMissing) return false;
    listening = true;
    if (await hasMicrophone()) startRecogniser(locale);
    else askForTypedSpeech();
    return true;
  },
  stop: async () => {
    if (!listening) return;
    recogniser?.stop();
    endSpeech();
  },
  destroy: async () => {
    handlers = undefined;
    recogniser?.abort();
    endSpeech();
  },
};

declare module './browser/device' {
  interface DeviceControls {
    speech: {
      isListening(): boolean;
      /** Ends an attempt in which nothing was said. */
      end(): void;
      partial(text: string): void;
      result(text: string): void;
      /** Makes the recogniser fail. */
      fail(problem: SpeechProblem): void;
      /** Simulates a phone without speech recognition. */
      remove(): void;
    };
  }
}
device.add('speech', {
  isListening: () => listening,
  end: endSpeech,
  partial: (text) => handlers?.onPartialResults([text]),
  result: (text) => handlers?.onResults([text]),
  fail: (problem) => {
    handlers?.onProblem(problem);
    endSpeech();
  },
  remove: () => {
    isMissing = true;
  },
});

/** Simulates a whole utterance, word by word. */
async function say(text: string) {
  recogniser?.abort();
  recogniser = undefined;
  handlers?.onStart();
  const words = text.split(/\s+/).filter(Boolean);
  for (let count = 1; count <= words.length; count++) {
    handlers?.onVolume(3 + ((count * 3) % 7));
    handlers?.onPartialResults([words.slice(0, count).join(' ')]);
    await new Promise((resolve) => setTimeout(resolve, 120));
  }
  handlers?.onResults([text]);
  endSpeech();
}

function endSpeech() {
  closeTypedSpeech();
  if (!listening) return;
  listening = false;
  recogniser = undefined;
  handlers?.onEnd();
}

/** Without a microphone, the recogniser of some browsers hears nothing, and never reports it. */
async function hasMicrophone(): Promise<boolean> {
  const devices = await navigator.mediaDevices?.enumerateDevices();
  return !devices || devices.some(({ kind }) => kind === 'audioinput');
}

type BrowserRecogniser = {
  lang: string;
  interimResults: boolean;
  start(): void;
  stop(): void;
  abort(): void;
  onspeechstart: () => void;
  onresult: (event: { results: ArrayLike<ArrayLike<{ transcript: string }> & { isFinal: boolean }> }) => void;
  onerror: (event: { error: string }) => void;
  onend: () => void;
};

function startRecogniser(locale: string) {
  if (!listening) return;
  const Recogniser = (window as { webkitSpeechRecognition?: new () => BrowserRecogniser })
    .webkitSpeechRecognition;
  if (!Recogniser) return askForTypedSpeech();
  const own = new Recogniser();
  recogniser = own;
  own.lang = locale;
  own.interimResults = true;
  own.onspeechstart = () => handlers?.onStart();
  own.onresult = ({ results }) => {
    const latest = results[results.length - 1];
    const texts = Array.from(latest, ({ transcript }) => transcript);
    if (latest.isFinal) handlers?.onResults(texts);
    else handlers?.onPartialResults(texts);
  };
  own.onerror = ({ error }) => {
    if (recogniser !== own || error === 'no-speech') return;
    // No microphone, no permission or no recognition service behind this browser.
    recogniser = undefined;
    askForTypedSpeech();
  };
  own.onend = () => {
    if (recogniser === own) endSpeech();
  };
  try {
    own.start();
  } catch (error) {
    logIfBug(error);
    askForTypedSpeech();
  }
}

function askForTypedSpeech() {
  closeTypedSpeech();
  if (!listening) return;
  const words = element('input', {
    placeholder: 'Type what you would say',
    ariaLabel: 'Spoken words',
  });
  const form = element('form', {
    className: 'phone-strip',
    onsubmit: (event) => {
      event.preventDefault();
      form.remove();
      void say(words.value);
    },
  });
  form.append(words, element('button', { textContent: 'Say' }));
  mountOverApp(form);
  // The page below takes the focus once, after it has slid in.
  words.addEventListener('blur', () => setTimeout(() => words.focus()), { once: true });
  words.focus();
  closeTypedSpeech = () => form.remove();
}
