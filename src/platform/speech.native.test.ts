import { expect, test, vi } from 'vitest';
import { speech } from './speech.native';

/** Sends events to its current listeners, as a phone does. */
const recogniser = vi.hoisted(() => {
  const listeners = new Set<{ event: string; hear: (detail: unknown) => void }>();
  return {
    listeners,
    tell: (event: string, detail: unknown = null) =>
      [...listeners].filter((listener) => listener.event === event).forEach(({ hear }) => hear(detail)),
    addListener: (event: string, hear: (detail: unknown) => void) => {
      const listener = { event, hear };
      listeners.add(listener);
      return { remove: () => listeners.delete(listener) };
    },
    isRecognitionAvailable: vi.fn(() => true),
    start: vi.fn(),
    // The SDK reports its own abort as an error.
    abort: () => recogniser.tell('error', { error: 'aborted', message: 'Speech recognition aborted.' }),
  };
});
vi.mock('expo-speech-recognition', () => ({ ExpoSpeechRecognitionModule: recogniser }));

function listener() {
  const heard: unknown[] = [];
  const note =
    (what: string) =>
    (...details: unknown[]) =>
      void heard.push([what, ...details]);
  speech.listen({
    onStart: note('start'),
    onPartialResults: note('partial'),
    onResults: note('result'),
    onVolume: note('volume'),
    onProblem: note('problem'),
    onEnd: () => heard.push(['end']),
  });
  return heard;
}

test('a new listener replaces the old one, and hears words as they come', async () => {
  const before = listener();
  const heard = listener();
  expect(await speech.start('en-US')).toBe(true);
  recogniser.tell('volumechange', { value: 4 });
  recogniser.tell('result', { isFinal: false, results: [{ transcript: 'sea' }] });
  recogniser.tell('result', {
    isFinal: true,
    results: [{ transcript: 'sea of' }, { transcript: 'see off' }],
  });
  recogniser.tell('end');
  expect(heard).toEqual([['volume', 4], ['partial', ['sea']], ['result', ['sea of', 'see off']], ['end']]);
  expect(before).toEqual([]);

  await speech.destroy();
  expect(recogniser.listeners.size).toBe(0);
});

test.each([
  ['not-allowed', 'refused'],
  ['no-speech', 'silence'],
  ['speech-timeout', 'silence'],
  ['language-not-supported', 'language'],
  ['network', 'offline'],
  ['service-not-allowed', 'unavailable'],
  ['too-many-requests', 'unavailable'],
])('reports the error "%s" as "%s"', (error, problem) => {
  const heard = listener();
  recogniser.tell('error', { error, message: '' });
  recogniser.abort();
  expect(heard).toEqual([['problem', problem]]);
});

test('start returns false on a phone without speech recognition', async () => {
  recogniser.isRecognitionAvailable.mockReturnValueOnce(false);
  expect(await speech.start('en-US')).toBe(false);
});
