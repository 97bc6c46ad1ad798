import { describe, expect, test } from 'vitest';
import type { PlayerContext, PlayerEffect } from './machine/eventHandlers';
import { initialPlayerState } from './machine/playerState';
import { getResumeSeconds } from './machine/starting';
import { transitionPlayer, type PlayerEvent } from './playerMachine';

const FILM: PlayerContext = {
  isSignedIn: true,
  isMovie: true,
  isLastEpisode: false,
  trailerAutoPlay: false,
  isOffline: false,
  now: 0,
  canRenewStream: false,
};
const EPISODE = { ...FILM, isMovie: false };

/** Runs all events, and returns the final state with the effects of the last event. */
function runEvents(events: PlayerEvent[], context = FILM) {
  let state = initialPlayerState;
  let effects: PlayerEffect[] = [];
  for (const event of events) [state, ...effects] = transitionPlayer(state, event, context);
  return { ...state, effects, effectTypes: effects.map((effect) => effect.do) };
}

const enterFullScreen = (resumeAt = 0): PlayerEvent => ({ type: 'fullScreenEntered', resumeAt });
const loaded: PlayerEvent = { type: 'loaded', duration: 1800 };
const progressTo = (position: number): PlayerEvent => ({
  type: 'progressed',
  position,
  playableDuration: position + 50,
});
const watching = [
  enterFullScreen(),
  { type: 'loadStarted' },
  loaded,
  progressTo(600),
] satisfies PlayerEvent[];

describe('starting', () => {
  test('resumes where the user stopped', () => {
    const { status, effects } = runEvents([enterFullScreen(1200), { type: 'loadStarted' }, loaded]);
    expect(status).toMatchObject({ paused: false, loading: false, currentTime: 1200, duration: 1800 });
    expect(effects.slice(0, 2)).toEqual([
      { do: 'seek', position: 1200, tolerance: 0 },
      { do: 'reportProgress', position: 1200, status: { duration: 1800, ended: false, paused: false } },
    ]);
  });

  test('ignores progress while it seeks to the resume point', () => {
    const seeking = [enterFullScreen(1200), loaded, progressTo(0.2)];
    expect(runEvents(seeking).status.currentTime).toBe(1200);
    expect(
      runEvents([...seeking, { type: 'seekDone', position: 1200 }, progressTo(1201)]).status.currentTime,
    ).toBe(1201);
  });

  test.each<[string, number, PlayerEvent[]]>([
    [
      'uses a resume point that arrives before the film loads',
      1200,
      [enterFullScreen(), { type: 'resumePointLoaded', position: 1200 }, loaded],
    ],
    [
      'jumps to a resume point that arrives in the first seconds',
      1200,
      [enterFullScreen(), loaded, progressTo(4), { type: 'resumePointLoaded', position: 1200 }],
    ],
    [
      'ignores a resume point that arrives after ten minutes',
      600,
      [...watching, { type: 'resumePointLoaded', position: 1200 }],
    ],
    [
      'ignores a late resume point if the user has already skipped ahead',
      10,
      [
        enterFullScreen(),
        loaded,
        { type: 'skipPressed', seconds: 10 },
        { type: 'resumePointLoaded', position: 1200 },
      ],
    ],
    [
      'ignores a late resume point if the user has already returned to the start',
      0,
      [...watching, { type: 'barReleased', fraction: 0 }, { type: 'resumePointLoaded', position: 1200 }],
    ],
    [
      'keeps playing if there is no resume point',
      4,
      [enterFullScreen(), loaded, progressTo(4), { type: 'resumePointLoaded', position: 0 }],
    ],
  ])('%s', (_case, position, events) => {
    const { status, effects } = runEvents(events);
    expect(status.currentTime).toBe(position);
    expect(effects).toContainEqual(expect.objectContaining({ do: 'reportProgress', position }));
  });

  test.each([
    ['a film for a guest', [enterFullScreen(1200)], { ...FILM, isSignedIn: false }],
    ['a trailer', [], FILM],
  ] satisfies [string, PlayerEvent[], PlayerContext][])(
    'starts %s only if autoplay is on',
    (_case, previousEvents, context) => {
      expect(runEvents([...previousEvents, loaded], context)).toMatchObject({
        status: { paused: true },
        effectTypes: [],
      });
      const autoplayed = runEvents([...previousEvents, loaded], { ...context, trailerAutoPlay: true });
      expect(autoplayed.status).toMatchObject({ paused: false, currentTime: 0 });
    },
  );

  test('can play the film even if its trailer has failed', () => {
    const failedTrailer: PlayerEvent[] = [{ type: 'failed' }, { type: 'errorReportAccepted' }];
    expect(runEvents([...failedTrailer, enterFullScreen(), loaded])).toMatchObject({
      isSourceUnplayable: false,
      status: { paused: false, error: false },
    });
  });

  test.each([
    ['rounds a resume point down to whole seconds', { progress: 95.7 }, 95],
    ['accepts a resume point at 0', { progress: 0 }, 0],
    ['accepts a resume point that is only a number', 95, 95],
    ['starts at 0 if there is no resume point', undefined, 0],
  ])('%s', (_case, point, seconds) => expect(getResumeSeconds(point)).toBe(seconds));
});

describe('watching', () => {
  test('reports the position every minute', () => {
    expect(runEvents([...watching, progressTo(659)]).effectTypes).toEqual([]);
    expect(runEvents([...watching, progressTo(659), progressTo(661)]).effects).toMatchObject([
      { do: 'reportProgress', position: 661 },
    ]);
  });

  const paused: PlayerEvent[] = [...watching, { type: 'playPressed' }];
  const playingAgain: PlayerEvent[] = [...paused, { type: 'playPressed' }];

  test('reports the position when the user pauses or plays', () => {
    expect(runEvents(paused).effects).toEqual([
      { do: 'reportProgress', position: 600, status: { paused: true } },
    ]);
    expect(runEvents(playingAgain).effects).toEqual([
      { do: 'reportProgress', position: 600, status: { paused: false } },
    ]);
  });

  test('hides the controls automatically, but not while paused', () => {
    expect(runEvents(playingAgain).hideTimerId).toBeGreaterThan(0);
    expect(runEvents(paused).hideTimerId).toBe(0);
  });

  const skip = (seconds: number): PlayerEvent => ({ type: 'skipPressed', seconds });

  test('adds up repeated skips', () =>
    expect(runEvents([...watching, skip(10), skip(10)])).toMatchObject({
      status: { currentTime: 620 },
      effects: [
        { do: 'seek', position: 620 },
        { do: 'playOnTv', position: 620 },
      ],
    }));

  test("doesn't skip past the start or end of the video", () => {
    expect(runEvents([...watching, skip(-1000)]).status.currentTime).toBe(0);
    expect(runEvents([...watching, skip(5000)]).status.currentTime).toBe(1800);
  });

  test.each([
    ['skipping back', [{ type: 'skipPressed', seconds: -10 }]],
    [
      'tapping the start of the seek bar',
      [
        { type: 'barDragged', fraction: 0 },
        { type: 'barReleased', fraction: 0 },
      ],
    ],
  ] satisfies [string, PlayerEvent[]][])('keeps updating the time after %s at 0:00', (_case, seek) => {
    // iPhones don't report the end of a seek to the current position.
    const atStart = [enterFullScreen(), loaded, ...seek];
    expect(runEvents([...atStart, progressTo(0.25)]).status).toMatchObject({
      currentTime: 0.25,
      seeking: false,
    });
    const onTv: PlayerEvent[] = [loaded, { type: 'tvTookOver' }, ...seek];
    expect(
      runEvents([enterFullScreen(), ...onTv, { type: 'tvProgressed', position: 1 }]).status.currentTime,
    ).toBe(1);
  });

  const drag = (fraction: number): PlayerEvent => ({ type: 'barDragged', fraction });
  const released: PlayerEvent[] = [...watching, drag(0.4), { type: 'barReleased', fraction: 0.5 }];

  test('keeps the seek bar where the user drags it while the video plays', () =>
    expect(runEvents([...watching, drag(0.4), drag(0.5), progressTo(601)])).toMatchObject({
      status: { currentTime: 900, scrubbing: true },
      hideTimerId: 0,
    }));

  test('seeks when the user releases the seek bar', () =>
    expect(runEvents(released)).toMatchObject({
      status: { currentTime: 900, scrubbing: false, loading: true },
      effects: [{ do: 'seek', position: 900, tolerance: 50 }, { do: 'playOnTv' }],
    }));

  test('hides the spinner after a seek, even if the video makes no progress', () =>
    expect(runEvents([...released, { type: 'seekDone', position: 900 }]).status.loading).toBe(false));

  test.each<[string, PlayerEvent[]]>([
    ["a trailer that doesn't autoplay", [loaded]],
    [
      'a film paused from outside the player',
      [...watching, { type: 'hideTimerEnded' }, { type: 'playPauseRequested', paused: true }],
    ],
    [
      'a film paused by a phone call',
      [...watching, { type: 'hideTimerEnded' }, { type: 'appLeft', isInBackground: false }],
    ],
    ['a film that has ended', [...watching, { type: 'endReached' }]],
  ])('keeps the play button visible on %s', (_case, previousEvents) =>
    expect(runEvents([...previousEvents, { type: 'hideTimerEnded' }]).status).toMatchObject({
      paused: true,
      controls: true,
    }),
  );

  test('shows the controls while buffering', () => {
    const buffering: PlayerEvent[] = [
      ...watching,
      { type: 'hideTimerEnded' },
      { type: 'buffering', isBuffering: true },
    ];
    expect(runEvents(buffering)).toMatchObject({ status: { controls: true, loading: true }, hideTimerId: 0 });
    expect(runEvents([...buffering, { type: 'buffering', isBuffering: false }]).hideTimerId).toBeGreaterThan(
      0,
    );
  });

  const HIDDEN = { controls: false, hasTimer: false, areControlsInUse: false };
  const VISIBLE = { controls: true, hasTimer: true, areControlsInUse: false };
  const IN_USE = { ...VISIBLE, areControlsInUse: true };
  test.each<[string, PlayerEvent[], typeof HIDDEN]>([
    ['appear and stay visible for keyboard users', [{ type: 'controlsUseStarted' }], IN_USE],
    [
      'hide automatically once the keyboard focus has left them',
      [{ type: 'controlsUseStarted' }, { type: 'controlsUseEnded' }],
      VISIBLE,
    ],
    [
      'appear and stay visible for users of a switch device',
      [{ type: 'videoPressed', isNonTouch: true }],
      IN_USE,
    ],
    ['appear briefly after a tap', [{ type: 'videoPressed', isNonTouch: false }], VISIBLE],
    [
      'hide when a keyboard user taps the video',
      [{ type: 'controlsUseStarted' }, { type: 'videoPressed' }],
      HIDDEN,
    ],
    ['appear briefly after a skip', [skip(10)], VISIBLE],
  ])('the controls %s', (_case, events, expected) => {
    const { status, hideTimerId, areControlsInUse } = runEvents([
      ...watching,
      { type: 'hideTimerEnded' },
      ...events,
    ]);
    expect({ controls: status.controls, hasTimer: hideTimerId > 0, areControlsInUse }).toEqual(expected);
  });
});

describe('at the end', () => {
  const ended: PlayerEvent[] = [...watching, { type: 'endReached' }];

  test('gives keyboard users more time to choose what to watch next', () => {
    const overlayOpened: PlayerEvent[] = [{ type: 'endReached' }, { type: 'controlsUseEnded' }];
    expect(runEvents([...watching, { type: 'controlsUseStarted' }, ...overlayOpened]).areControlsInUse).toBe(
      true,
    );
    expect(runEvents([...watching, ...overlayOpened]).areControlsInUse).toBe(false);
  });

  test('suggests what to watch next', () =>
    expect(runEvents(ended)).toMatchObject({
      isEndOverlayOpen: true,
      status: { ended: true, paused: true, currentTime: 1800 },
    }));

  test('reports that the film has ended', () => {
    const { effects, status } = runEvents(ended);
    expect(effects).toEqual([{ do: 'reportProgress', position: 1800, status }]);
  });

  test('replays from the start', () => {
    const replayed = runEvents([...ended, { type: 'playPressed' }]);
    expect(replayed).toMatchObject({ isEndOverlayOpen: false, status: { paused: false, currentTime: 0 } });
    expect(replayed.effects).toMatchObject([
      { do: 'seek', position: 0 },
      { do: 'reportProgress', position: 0, status: { ended: false, paused: false } },
    ]);
  });

  test('hides the spinner even if the phone still reports buffering', () => {
    const stillBuffering: PlayerEvent = { type: 'buffering', isBuffering: true };
    const seekedToEnd: PlayerEvent[] = [...watching, { type: 'barReleased', fraction: 1 }, stillBuffering];
    expect(runEvents([...seekedToEnd, { type: 'endReached' }]).status).toMatchObject({
      ended: true,
      loading: false,
    });
    expect(runEvents([...seekedToEnd, { type: 'endReached' }, stillBuffering]).status.loading).toBe(false);
  });

  test.each([
    ['pause', true],
    ['play', false],
  ])('keeps an ended video paused when told to %s', (_request, paused) =>
    expect(runEvents([...ended, { type: 'playPauseRequested', paused }]).status.paused).toBe(true),
  );

  const lastEpisode = { ...EPISODE, isLastEpisode: true };

  test('shows no suggestions after the last episode', () =>
    expect(runEvents(ended, lastEpisode)).toMatchObject({
      isEndOverlayOpen: false,
      // The host knows that there is no next episode, and leaves full screen.
      effectTypes: ['reportProgress', 'playNextEpisode'],
    }));

  test("doesn't mistake the end of a trailer for the end of the last episode", () =>
    expect(runEvents([loaded, { type: 'endReached' }], lastEpisode)).toMatchObject({
      status: { ended: true },
      effectTypes: [],
    }));
});

describe('switching to the next episode', () => {
  const nextPressed: PlayerEvent = { type: 'nextEpisodePressed' };
  const switched = [
    enterFullScreen(1200),
    loaded,
    progressTo(1201),
    { type: 'playPressed' },
    nextPressed,
  ] satisfies PlayerEvent[];

  test('reports the position in the previous one', () =>
    expect(runEvents(switched, EPISODE).effects).toMatchObject([
      { do: 'reportProgress', position: 1201, status: { duration: 1800, ended: false } },
      { do: 'playNextEpisode' },
    ]));

  test("doesn't report the end of the previous one again", () =>
    expect(runEvents([...watching, { type: 'endReached' }, nextPressed], EPISODE).effectTypes).toEqual([
      'playNextEpisode',
    ]));

  test('ignores a second tap, which would skip an episode', () =>
    expect(runEvents([...switched, nextPressed], EPISODE).effectTypes).toEqual([]));

  test('ignores late progress from the previous one', () =>
    expect(runEvents([...switched, progressTo(1202)], EPISODE).status.currentTime).toBe(0));

  test('plays the next one from the beginning', () =>
    expect(runEvents([...switched, { type: 'loadStarted' }, loaded], EPISODE)).toMatchObject({
      status: { currentTime: 0, paused: false },
      effects: [
        { do: 'reportProgress', position: 0 },
        { do: 'playOnTv', position: 0 },
      ],
    }));
});

describe('a TV', () => {
  const progressOnTv = (position: number): PlayerEvent => ({ type: 'tvProgressed', position });
  const onTv: PlayerEvent[] = [...watching, { type: 'tvTookOver' }, progressOnTv(650)];

  test('updates the position on the phone once it has taken over', () => {
    expect(runEvents([...watching, progressOnTv(650)]).status.currentTime).toBe(600);
    expect(runEvents(onTv).status.currentTime).toBe(650);
  });

  test('reports its position every minute', () => {
    expect(runEvents([...onTv, progressOnTv(659)]).effectTypes).toEqual([]);
    expect(runEvents([...onTv, progressOnTv(661)]).effects).toMatchObject([
      { do: 'reportProgress', position: 661 },
    ]);
  });

  test('reports its position when it disconnects', () =>
    expect(runEvents([...onTv, { type: 'tvDisconnected' }]).effects).toMatchObject([
      { do: 'reportProgress', position: 650 },
    ]));

  test('reports its position when the user leaves', () =>
    expect(runEvents([...onTv, { type: 'exitRequested' }]).effects.at(-1)).toMatchObject({ position: 650 }));

  const foundOnTv: PlayerEvent = { type: 'foundOnTv', position: 650 };

  test('resumes if the video on the phone is playing', () =>
    expect(runEvents([...watching, foundOnTv]).effectTypes).toEqual(['seek', 'resumeOnTv']));

  test('stays paused if the video on the phone is paused too', () =>
    expect(runEvents([...watching, { type: 'playPressed' }, foundOnTv]).effectTypes).toEqual(['seek']));

  test('hands its position back to the phone', () => {
    const resumed = runEvents([...onTv, { type: 'tvDisconnected' }, { type: 'playPressed' }]);
    expect(resumed.effects).toMatchObject([
      { do: 'seek', position: 650 },
      { do: 'reportProgress', position: 650 },
    ]);
    // Until the seek is done, the phone's old position would make the bar jump.
    expect(resumed.status).toMatchObject({ paused: false, seeking: true });
  });
});

describe('an interrupted stream', () => {
  const partnerContext = { ...FILM, canRenewStream: true };
  const broken: PlayerEvent[] = [...watching, { type: 'failed', message: 'gone' }];
  const renewed: PlayerEvent[] = [{ type: 'streamRenewed' }, { type: 'loadStarted' }, loaded];

  test('continues at the same position with a new stream', () => {
    expect(runEvents(broken, partnerContext)).toMatchObject({
      isSourceUnplayable: false,
      effects: [{ do: 'reportProgress', position: 600, isStopping: true }, { do: 'renewStream' }],
    });
    expect(runEvents([...broken, ...renewed], partnerContext)).toMatchObject({
      waitingFor: false,
      status: { paused: false, currentTime: 600 },
      effects: [{ do: 'seek', position: 600 }, { do: 'reportProgress', position: 600 }, { do: 'playOnTv' }],
    });
  });

  test('fails if the partner refuses a new stream', () =>
    expect(runEvents([...broken, { type: 'streamRefused', message: 'gone' }], partnerContext)).toMatchObject({
      isSourceUnplayable: true,
      status: { controls: true },
    }));

  const continued: PlayerEvent[] = [
    ...broken,
    ...renewed,
    { type: 'seekDone', position: 600 },
    progressTo(601),
  ];

  test('fails if the new stream is soon interrupted at the same position', () =>
    expect(runEvents([...continued, { type: 'failed' }], partnerContext).isSourceUnplayable).toBe(true));

  test('requests another stream if the new one is interrupted further on', () =>
    expect(
      runEvents([...continued, progressTo(700), { type: 'failed' }], partnerContext).effectTypes,
    ).toContain('renewStream'));

  test('requests another stream if the new one is interrupted after a pause', () =>
    expect(
      runEvents(
        [...continued, { type: 'playPressed' }, { type: 'playPressed' }, { type: 'failed' }],
        partnerContext,
      ).effectTypes,
    ).toContain('renewStream'));

  test('requests another stream if the new one is interrupted at the same position much later', () => {
    const [, , renewal] = transitionPlayer(
      runEvents(continued, partnerContext),
      { type: 'failed' },
      { ...partnerContext, now: 9e7 },
    );
    expect(renewal).toEqual({ do: 'renewStream' });
  });

  const offline = runEvents([...broken, { type: 'videoPressed' }, { type: 'hideTimerEnded' }], {
    ...partnerContext,
    isOffline: true,
  });

  test('keeps the controls visible while it waits for a connection', () =>
    expect(offline).toMatchObject({ waitingFor: 'connection', status: { controls: true, loading: false } }));

  test('requests a new stream when the connection returns', () =>
    expect(transitionPlayer(offline, { type: 'connectionAvailable' }, partnerContext)[1]).toEqual({
      do: 'renewStream',
    }));

  test('reloads a trailer without requesting a new stream when the connection returns', () => {
    const [trailer, ...effects] = transitionPlayer(
      { ...offline, isFullScreen: false },
      { type: 'connectionAvailable' },
      FILM,
    );
    expect([trailer.waitingFor, effects]).toEqual([false, []]);
  });

  test('reports the failure if no new stream can be requested', () =>
    expect(runEvents(broken)).toMatchObject({
      isSourceUnplayable: true,
      effects: [
        { do: 'reportProgress', position: 600 },
        { do: 'reportFailureToAnalytics' },
        { do: 'reportFailureToServer', message: 'gone' },
        { do: 'reportFailureToHost' },
      ],
    }));

  test('reports only its first error to the server', () =>
    expect(runEvents([...broken, { type: 'errorReportAccepted' }, { type: 'failed' }]).effectTypes).toEqual([
      'reportFailureToAnalytics',
      'reportFailureToHost',
    ]));

  test('reports the position again when the user leaves', () =>
    expect(runEvents([...broken, { type: 'exitRequested' }]).effectTypes).toContain('reportProgress'));
});

describe('leaving', () => {
  test('reports the position only once if "back" is pressed twice', () => {
    const afterLeaving: PlayerEvent[] = [...watching, { type: 'exitRequested' }];
    expect(runEvents(afterLeaving).effects).toMatchObject([
      { do: 'reportWatchTime', position: 600, isLeaving: true },
      { do: 'leaveFullScreen' },
      { do: 'reportProgress', position: 600, status: { duration: 1800 }, isStopping: true },
    ]);
    expect(runEvents([...afterLeaving, { type: 'exitRequested' }]).effectTypes).toEqual([]);
    expect(runEvents([...afterLeaving, { type: 'fullScreenLeft' }]).effectTypes).toEqual([]);
  });

  test('sends no reports about the old title after opening a suggestion', () => {
    const afterLeaving: PlayerEvent[] = [
      ...watching,
      { type: 'endReached' },
      { type: 'suggestionPressed', title: {} },
    ];
    expect(runEvents(afterLeaving).effectTypes).toEqual(['reportWatchTime', 'playSuggestion']);
    expect(runEvents([...afterLeaving, { type: 'exitRequested' }]).effectTypes).toEqual([]);
  });

  test.each([
    ['a film', [enterFullScreen()], FILM],
    ['a trailer', [], { ...FILM, trailerAutoPlay: true }],
  ] satisfies [string, PlayerEvent[], PlayerContext][])(
    "doesn't start %s that finishes loading in the background",
    (_case, previousEvents, context) =>
      expect(
        runEvents(
          [...previousEvents, { type: 'loadStarted' }, { type: 'appLeft', isInBackground: true }, loaded],
          context,
        ),
      ).toMatchObject({ status: { paused: true, controls: true } }),
  );

  test("keeps the old resume point if the video hasn't loaded", () =>
    expect(runEvents([enterFullScreen(1200), { type: 'exitRequested' }]).effectTypes).toEqual([
      'reportWatchTime',
      'leaveFullScreen',
    ]));

  test.each([
    [
      'pauses and reports the position when the app goes to the background',
      true,
      ['reportWatchTime', 'reportProgress'],
    ],
    ['pauses without a report during a phone call', false, []],
  ])('%s', (_case, isInBackground, effectTypes) => {
    const { status, ...rest } = runEvents([...watching, { type: 'appLeft', isInBackground }]);
    expect(status.paused).toBe(true);
    expect(rest.effectTypes).toEqual(effectTypes);
  });
});
