import { logIfBug } from '@/utils/caughtErrors';
import { deviceControls } from './browser/device';
import { createHtmlElement, mountOverApp } from './browser/sheet';

export type SpeechError =
  'noMicrophoneAccess' | 'silence' | 'unsupportedLanguage' | 'offline' | 'unavailable';

export type SpeechHandlers = {
  /** Called when the user starts to speak. */
  onStart: () => void;
  onPartialResults: (transcripts: string[]) => void;
  onResults: (transcripts: string[]) => void;
  /** `level` is between -2 and 10. Values below 0 are inaudible. */
  onVolume: (level: number) => void;
  /** `onEnd` is called afterwards. */
  onError: (error: SpeechError) => void;
  onEnd: () => void;
};

export type Speech = {
  /** The new handlers replace the previous ones. */
  setHandlers(handlers: SpeechHandlers): void;
  /** Returns whether recognition has started. Some phones don't support it. */
  start(locale: string): Promise<boolean>;
  stop(): Promise<void>;
  /** Stops recognition and removes the handlers. */
  destroy(): Promise<void>;
};

let handlers: SpeechHandlers | undefined;
let isListening = false;
let isUnsupported = false;
let recogniser: BrowserRecogniser | undefined;
let closeSpeechInput = () => {};

export const speech: Speech = {
  setHandlers: (newHandlers) => {
    handlers = newHandlers;
  },
  start: async (locale) => {
    if (isUnsupported) return false;
    isListening = true;
    if (await checkIfMicrophoneExists()) startRecogniser(locale);
    else showSpeechInput();
    return true;
  },
  stop: async () => {
    if (!isListening) return;
    recogniser?.stop();
    endRecognition();
  },
  destroy: async () => {
    handlers = undefined;
    recogniser?.abort();
    endRecognition();
  },
};

declare module './browser/device' {
  interface DeviceControls {
    speech: {
      isListening(): boolean;
      /** Ends speech recognition, as if the user had said nothing. */
      end(): void;
      partial(text: string): void;
      result(text: string): void;
      fail(error: SpeechError): void;
      makeUnavailable(): void;
    };
  }
}
deviceControls.add('speech', {
  isListening: () => isListening,
  end: endRecognition,
  partial: (text) => handlers?.onPartialResults([text]),
  result: (text) => handlers?.onResults([text]),
  fail: (error) => {
    handlers?.onError(error);
    endRecognition();
  },
  makeUnavailable: () => {
    isUnsupported = true;
  },
});

async function simulateSpeech(text: string) {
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
  endRecognition();
}

function endRecognition() {
  closeSpeechInput();
  if (!isListening) return;
  isListening = false;
  recogniser = undefined;
  handlers?.onEnd();
}

/** Some browsers don't report an error if there is no microphone, so check first. */
async function checkIfMicrophoneExists(): Promise<boolean> {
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
  if (!isListening) return;
  const Recogniser = (window as { webkitSpeechRecognition?: new () => BrowserRecogniser })
    .webkitSpeechRecognition;
  if (!Recogniser) return showSpeechInput();
  const currentRecogniser = new Recogniser();
  recogniser = currentRecogniser;
  currentRecogniser.lang = locale;
  currentRecogniser.interimResults = true;
  currentRecogniser.onspeechstart = () => handlers?.onStart();
  currentRecogniser.onresult = ({ results }) => {
    const lastResult = results[results.length - 1];
    const transcripts = Array.from(lastResult, ({ transcript }) => transcript);
    if (lastResult.isFinal) handlers?.onResults(transcripts);
    else handlers?.onPartialResults(transcripts);
  };
  currentRecogniser.onerror = ({ error }) => {
    if (recogniser !== currentRecogniser || error === 'no-speech') return;
    // The browser has no microphone, no permission or no recognition service.
    recogniser = undefined;
    showSpeechInput();
  };
  currentRecogniser.onend = () => {
    if (recogniser === currentRecogniser) endRecognition();
  };
  try {
    currentRecogniser.start();
  } catch (error) {
    logIfBug(error);
    showSpeechInput();
  }
}

/** Shows a text field that replaces the microphone, for browsers that can't recognise speech. */
function showSpeechInput() {
  closeSpeechInput();
  if (!isListening) return;
  const input = createHtmlElement('input', {
    placeholder: 'Type what you would say',
    ariaLabel: 'Spoken words',
  });
  const form = createHtmlElement('form', {
    className: 'phone-speech-bar',
    onsubmit: (event) => {
      event.preventDefault();
      form.remove();
      void simulateSpeech(input.value);
    },
  });
  form.append(input, createHtmlElement('button', { textContent: 'Say' }));
  mountOverApp(form);
  // A page takes the focus when it has finished sliding in. If that happens now, focus the input again.
  input.addEventListener('blur', () => setTimeout(() => input.focus()), { once: true });
  input.focus();
  closeSpeechInput = () => form.remove();
}
