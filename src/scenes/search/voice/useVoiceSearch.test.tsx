import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { speech, type SpeechHandlers } from '@/platform/speech';
import { useVoiceSearch } from './useVoiceSearch';

vi.mock('@react-navigation/native', () => ({ useRoute: () => ({ name: 'SearchTab' }) }));
vi.mock('@/platform/permissions', () => ({ requestMicrophonePermission: async () => 'granted' }));
const { reportVoiceSearch } = vi.hoisted(() => ({ reportVoiceSearch: vi.fn() }));
vi.mock('../searchEvents', () => ({ reportVoiceSearch, reportUnrecognisedSpeech() {} }));

const onPhrase = vi.fn();
let voice: ReturnType<typeof useVoiceSearch>;
let speechHandlers: SpeechHandlers;

function Page() {
  voice = useVoiceSearch(onPhrase);
  return null;
}

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
let root: ReturnType<typeof createRoot>;
beforeEach(async () => {
  vi.useFakeTimers();
  onPhrase.mockClear();
  reportVoiceSearch.mockClear();
  vi.spyOn(speech, 'start').mockResolvedValue(true);
  vi.spyOn(speech, 'setHandlers').mockImplementation((handlers) => {
    speechHandlers = handlers;
  });
  root = createRoot(document.createElement('div'));
  await act(async () => root.render(<Page />));
  await act(() => voice.startListening());
});
afterEach(() => {
  act(() => root.unmount());
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each<[condition: string, sendEvents: () => void]>([
  [
    'an empty result follows the phrase',
    () => {
      speechHandlers.onResults(['raat pali']);
      speechHandlers.onResults([]);
      speechHandlers.onEnd();
    },
  ],
  ['the recogniser keeps listening', () => speechHandlers.onResults(['raat pali'])],
  [
    'the recogniser fails after the phrase',
    () => {
      speechHandlers.onPartialResults(['raat pali']);
      speechHandlers.onError('offline');
      speechHandlers.onEnd();
    },
  ],
])('searches for the phrase once and closes, even if %s', async (_case, sendEvents) => {
  act(sendEvents);
  expect(voice.phrase).toBe('raat pali');
  expect(onPhrase).toHaveBeenCalledExactlyOnceWith('raat pali');
  expect(reportVoiceSearch).toHaveBeenCalledExactlyOnceWith('raat pali', 'SearchTab');
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(voice.isOpen).toBe(false);
});

test('shows an error instead of searching if nothing was heard', () => {
  act(() => speechHandlers.onEnd());
  expect(voice.error).toBe('silence');
  expect(onPhrase).not.toHaveBeenCalled();
});
