import { expect, test, vi } from 'vitest';
import { speech } from './speech.native';

/** A speech recogniser whose events the tests send with `emit`. */
const recogniser = vi.hoisted(() => {
  const listeners = new Set<{ event: string; handler: (detail: unknown) => void }>();
  return {
    listeners,
    emit: (event: string, detail: unknown = null) =>
      [...listeners].filter((listener) => listener.event === event).forEach(({ handler }) => handler(detail)),
    addListener: (event: string, handler: (detail: unknown) => void) => {
      const listener = { event, handler };
      listeners.add(listener);
      return { remove: () => listeners.delete(listener) };
    },
    isRecognitionAvailable: vi.fn(() => true),
    start: vi.fn(),
    // The SDK reports its own abort as an error.
    abort: () => recogniser.emit('error', { error: 'aborted', message: 'Speech recognition aborted.' }),
  };
});
vi.mock('expo-speech-recognition', () => ({ ExpoSpeechRecognitionModule: recogniser }));

function recordEvents() {
  const events: unknown[] = [];
  const record =
    (name: string) =>
    (...details: unknown[]) =>
      void events.push([name, ...details]);
  speech.setHandlers({
    onStart: record('start'),
    onPartialResults: record('partial'),
    onResults: record('result'),
    onVolume: record('volume'),
    onError: record('error'),
    onEnd: () => events.push(['end']),
  });
  return events;
}

test('sends events only to the latest handlers, until they are removed', async () => {
  const oldHandlerEvents = recordEvents();
  const events = recordEvents();
  expect(await speech.start('en-US')).toBe(true);
  recogniser.emit('volumechange', { value: 4 });
  recogniser.emit('result', { isFinal: false, results: [{ transcript: 'sea' }] });
  recogniser.emit('result', {
    isFinal: true,
    results: [{ transcript: 'sea of' }, { transcript: 'see off' }],
  });
  recogniser.emit('end');
  expect(events).toEqual([['volume', 4], ['partial', ['sea']], ['result', ['sea of', 'see off']], ['end']]);
  expect(oldHandlerEvents).toEqual([]);

  await speech.destroy();
  expect(recogniser.listeners.size).toBe(0);
});

test.each([
  ['not-allowed', 'noMicrophoneAccess'],
  ['no-speech', 'silence'],
  ['speech-timeout', 'silence'],
  ['language-not-supported', 'unsupportedLanguage'],
  ['network', 'offline'],
  ['service-not-allowed', 'unavailable'],
  ['too-many-requests', 'unavailable'],
])('reports the error "%s" as "%s"', (sdkError, error) => {
  const events = recordEvents();
  recogniser.emit('error', { error: sdkError, message: '' });
  expect(events).toEqual([['error', error]]);
});

test("doesn't report its own abort as an error", () => {
  const events = recordEvents();
  recogniser.abort();
  expect(events).toEqual([]);
});

test("doesn't start on a phone without speech recognition", async () => {
  recogniser.isRecognitionAvailable.mockReturnValueOnce(false);
  expect(await speech.start('en-US')).toBe(false);
});
