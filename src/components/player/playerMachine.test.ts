import { describe, expect, test } from 'vitest';
import {
  transitionPlayer,
  initialPlayerState,
  getResumeSeconds,
  type PlayerEffect,
  type PlayerEvent,
  type PlayerContext,
} from './playerMachine';

const FILM: PlayerContext = {
  isSignedIn: true,
  isMovie: true,
  isLastEpisode: false,
  trailerAutoPlay: false,
  isOffline: false,
  now: 0,
  canRenew: false,
};
const EPISODE = { ...FILM, isMovie: false };

/** Runs all events, and returns the final state with the effects of the last event. */
function play(events: PlayerEvent[], context = FILM) {
  let state = initialPlayerState;
  let effects: PlayerEffect[] = [];
  for (const event of events) [state, ...effects] = transitionPlayer(state, event, context);
  return { ...state, effects, effectTypes: effects.map((effect) => effect.do) };
}

const entered = (resumeAt = 0): PlayerEvent => ({ type: 'fullScreenEntered', resumeAt });
const loaded: PlayerEvent = { type: 'loaded', duration: 1800 };
const progressedTo = (position: number): PlayerEvent => ({
  type: 'progressed',
  position,
  playableDuration: position + 50,
});
const watching = [entered(), { type: 'loadStarted' }, loaded, progressedTo(600)] satisfies PlayerEvent[];

describe('starting', () => {
  test('resumes where the user stopped', () => {
    const { status, effects } = play([entered(1200), { type: 'loadStarted' }, loaded]);
    expect(status).toMatchObject({ paused: false, loading: false, currentTime: 1200, duration: 1800 });
    expect(effects.slice(0, 2)).toEqual([
      { do: 'seek', position: 1200, tolerance: 0 },
      { do: 'reportProgress', position: 1200, status: { duration: 1800, ended: false, paused: false } },
    ]);
  });

  test('ignores progress while it seeks to the resume point', () => {
    const seeking = [entered(1200), loaded, progressedTo(0.2)];
    expect(play(seeking).status.currentTime).toBe(1200);
    expect(
      play([...seeking, { type: 'seekDone', position: 1200 }, progressedTo(1201)]).status.currentTime,
    ).toBe(1201);
  });

  test.each<[string, PlayerEvent[], number]>([
    ['before the film has loaded', [entered(), { type: 'resumePointLoaded', position: 1200 }, loaded], 1200],
    [
      'in the first seconds',
      [entered(), loaded, progressedTo(4), { type: 'resumePointLoaded', position: 1200 }],
      1200,
    ],
    ['long after the start', [...watching, { type: 'resumePointLoaded', position: 1200 }], 600],
    [
      'after a skip',
      [
        entered(),
        loaded,
        { type: 'skipPressed', seconds: 10 },
        { type: 'resumePointLoaded', position: 1200 },
      ],
      10,
    ],
    [
      'after the user has gone back to the start',
      [...watching, { type: 'barReleased', fraction: 0 }, { type: 'resumePointLoaded', position: 1200 }],
      0,
    ],
    [
      'without a position',
      [entered(), loaded, progressedTo(4), { type: 'resumePointLoaded', position: 0 }],
      4,
    ],
  ])('continues at second $2 if the resume point arrives %s', (_case, events, position) => {
    const { status, effects } = play(events);
    expect(status.currentTime).toBe(position);
    expect(effects).toContainEqual(expect.objectContaining({ do: 'reportProgress', position }));
  });

  test.each([
    ['a film for a guest', [entered(1200)], { ...FILM, isSignedIn: false }],
    ['a trailer', [], FILM],
  ] satisfies [string, PlayerEvent[], PlayerContext][])(
    'starts %s only with autoplay',
    (_case, previousEvents, context) => {
      expect(play([...previousEvents, loaded], context)).toMatchObject({
        status: { paused: true },
        effectTypes: [],
      });
      const autoplayed = play([...previousEvents, loaded], { ...context, trailerAutoPlay: true });
      expect(autoplayed.status).toMatchObject({ paused: false, currentTime: 0 });
    },
  );

  test('plays the film even if its trailer has failed', () => {
    const failedTrailer: PlayerEvent[] = [{ type: 'failed' }, { type: 'errorReportAccepted' }];
    expect(play([...failedTrailer, entered(), loaded])).toMatchObject({
      hasFailed: false,
      status: { paused: false, error: false },
    });
  });

  test.each([
    [{ progress: 95.7 }, 95],
    [{ progress: 0 }, 0],
    [95, 95],
    [undefined, 0],
  ])('resumes from %o at second %i', (point, seconds) => expect(getResumeSeconds(point)).toBe(seconds));
});

describe('watching', () => {
  test('reports the position every minute, in case the phone dies', () => {
    expect(play([...watching, progressedTo(659)]).effectTypes).toEqual([]);
    expect(play([...watching, progressedTo(659), progressedTo(661)]).effects).toMatchObject([
      { do: 'reportProgress', position: 661 },
    ]);
  });

  test('reports the position on pause and play', () => {
    const paused = play([...watching, { type: 'playPressed' }]);
    expect(paused.effects).toEqual([{ do: 'reportProgress', position: 600, status: { paused: true } }]);
    // The user may have paused to use the controls, so they stay.
    expect(paused.hideTimer).toBe(0);
    const playing = play([...watching, { type: 'playPressed' }, { type: 'playPressed' }]);
    expect(playing.effects).toEqual([{ do: 'reportProgress', position: 600, status: { paused: false } }]);
    expect(playing.hideTimer).toBeGreaterThan(0);
  });

  test('adds up repeated skips', () => {
    const skip = (seconds: number): PlayerEvent => ({ type: 'skipPressed', seconds });
    expect(play([...watching, skip(10), skip(10)])).toMatchObject({
      status: { currentTime: 620 },
      effects: [
        { do: 'seek', position: 620 },
        { do: 'cast', position: 620 },
      ],
    });
    expect(play([...watching, skip(-1000)]).status.currentTime).toBe(0);
    expect(play([...watching, skip(5000)]).status.currentTime).toBe(1800);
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
  ] satisfies [string, PlayerEvent[]][])(
    'keeps updating the time after %s at 0:00, where iPhones report no seek',
    (_case, seek) => {
      const atStart = [entered(), loaded, ...seek];
      expect(play([...atStart, progressedTo(0.25)]).status).toMatchObject({
        currentTime: 0.25,
        seeking: false,
      });
      const onTv: PlayerEvent[] = [loaded, { type: 'playPressed', paused: true }, ...seek];
      expect(play([entered(), ...onTv, { type: 'receiverProgressed', position: 1 }]).status.currentTime).toBe(
        1,
      );
    },
  );

  test('seeks when the user releases the seek bar', () => {
    const drag = (fraction: number): PlayerEvent => ({ type: 'barDragged', fraction });
    const dragging = play([...watching, drag(0.4), drag(0.5), progressedTo(601)]);
    expect(dragging).toMatchObject({ status: { currentTime: 900, scrubbing: true }, hideTimer: 0 });

    const released: PlayerEvent[] = [...watching, drag(0.4), { type: 'barReleased', fraction: 0.5 }];
    expect(play(released)).toMatchObject({
      status: { currentTime: 900, scrubbing: false, loading: true },
      effects: [{ do: 'seek', position: 900, tolerance: 50 }, { do: 'cast' }],
    });
    // A paused video makes no progress that could hide the spinner.
    expect(play([...released, { type: 'seekDone', position: 900 }]).status.loading).toBe(false);
  });

  test.each<[string, PlayerEvent[]]>([
    ['a trailer without autoplay', [loaded]],
    [
      'a film under another page',
      [...watching, { type: 'hideTimerEnded' }, { type: 'pauseRequested', paused: true }],
    ],
    [
      'a film after a phone call',
      [...watching, { type: 'hideTimerEnded' }, { type: 'appLeft', isInBackground: false }],
    ],
    ['a film at its end', [...watching, { type: 'endReached' }]],
  ])('keeps the play button visible for %s', (_case, previousEvents) =>
    expect(play([...previousEvents, { type: 'hideTimerEnded' }]).status).toMatchObject({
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
    expect(play(buffering)).toMatchObject({ status: { controls: true, loading: true }, hideTimer: 0 });
    expect(play([...buffering, { type: 'buffering', isBuffering: false }]).hideTimer).toBeGreaterThan(0);
  });

  test.each<[string, PlayerEvent[], boolean, boolean]>([
    ['appear and stay for a keyboard user', [{ type: 'controlsUseStarted' }], true, true],
    [
      'hide automatically after the keyboard focus has left',
      [{ type: 'controlsUseStarted' }, { type: 'controlsUseEnded' }],
      true,
      false,
    ],
    ['appear and stay for a switch user', [{ type: 'tapped', isWithoutTouch: true }], true, true],
    ['appear briefly after a tap', [{ type: 'tapped', isWithoutTouch: false }], true, false],
    [
      'hide after a tap, even while in use by keyboard',
      [{ type: 'controlsUseStarted' }, { type: 'tapped' }],
      false,
      false,
    ],
    ['appear briefly after a skip', [{ type: 'skipPressed', seconds: 10 }], true, false],
  ])('controls %s', (_case, events, controls, areInUse) => {
    const { status, hideTimer, ...state } = play([...watching, { type: 'hideTimerEnded' }, ...events]);
    expect([status.controls, hideTimer > 0, state.areControlsInUse]).toEqual([controls, controls, areInUse]);
  });
});

describe('the end', () => {
  const ended: PlayerEvent[] = [...watching, { type: 'endReached' }];

  test('gives keyboard users more time, although the overlay covers the controls', () => {
    const overlayOpened: PlayerEvent[] = [{ type: 'endReached' }, { type: 'controlsUseEnded' }];
    expect(play([...watching, { type: 'controlsUseStarted' }, ...overlayOpened]).areControlsInUse).toBe(true);
    expect(play([...watching, ...overlayOpened]).areControlsInUse).toBe(false);
  });

  test('suggests what to watch next', () => {
    const end = play(ended);
    expect(end).toMatchObject({
      isEndOverlayOpen: true,
      status: { ended: true, paused: true, currentTime: 1800 },
    });
    expect(end.effects).toEqual([{ do: 'reportProgress', position: 1800, status: end.status }]);
  });

  test('replays from the start', () => {
    const replayed = play([...ended, { type: 'playPressed' }]);
    expect(replayed).toMatchObject({ isEndOverlayOpen: false, status: { paused: false, currentTime: 0 } });
    expect(replayed.effects).toMatchObject([
      { do: 'seek', position: 0 },
      { do: 'reportProgress', position: 0, status: { ended: false, paused: false } },
    ]);
  });

  test('hides the spinner after a seek to the end, even if the phone reports buffering', () => {
    const stillBuffering: PlayerEvent = { type: 'buffering', isBuffering: true };
    const seekedToEnd: PlayerEvent[] = [...watching, { type: 'barReleased', fraction: 1 }, stillBuffering];
    expect(play([...seekedToEnd, { type: 'endReached' }]).status).toMatchObject({
      ended: true,
      loading: false,
    });
    expect(play([...seekedToEnd, { type: 'endReached' }, stillBuffering]).status.loading).toBe(false);
  });

  test('the host can pause an ended video but not play it', () => {
    const requestPause = (paused: boolean) => play([...ended, { type: 'pauseRequested', paused }]).status;
    expect([requestPause(true), requestPause(false)]).toMatchObject([{ paused: true }, { paused: true }]);
  });

  test('requests the next episode after the last one instead of showing suggestions', () => {
    const lastEpisode = { ...EPISODE, isLastEpisode: true };
    expect(play(ended, lastEpisode)).toMatchObject({
      isEndOverlayOpen: false,
      effectTypes: ['reportProgress', 'playNextEpisode'],
    });
    expect(play([loaded, { type: 'endReached' }], lastEpisode)).toMatchObject({
      status: { ended: true },
      effectTypes: [],
    });
  });

  test('starts the next episode from the beginning, even after a resumed one', () => {
    const paused: PlayerEvent[] = [entered(1200), loaded, progressedTo(1300), { type: 'playPressed' }];
    const next: PlayerEvent[] = [...paused, { type: 'nextEpisodePressed' }];
    // Reports the position, so that the user can resume the previous episode later.
    expect(play(next, EPISODE).effects).toMatchObject([
      { do: 'reportProgress', position: 1200, status: { duration: 1800, ended: false } },
      { do: 'playNextEpisode' },
    ]);
    expect(play([...ended, { type: 'nextEpisodePressed' }], EPISODE).effectTypes).toEqual([
      'playNextEpisode',
    ]);
    expect(play([...next, { type: 'nextEpisodePressed' }], EPISODE).effectTypes).toEqual([]);
    // The previous episode may still report progress for a moment.
    expect(play([...next, progressedTo(1301)], EPISODE).status.currentTime).toBe(0);
    expect(play([...next, { type: 'loadStarted' }, loaded], EPISODE)).toMatchObject({
      status: { currentTime: 0, paused: false },
      effects: [
        { do: 'reportProgress', position: 0 },
        { do: 'cast', position: 0 },
      ],
    });
  });
});

describe('a TV', () => {
  const tvAt = (position: number): PlayerEvent => ({ type: 'receiverProgressed', position });
  const onTv: PlayerEvent[] = [...watching, { type: 'playPressed', paused: true }, tvAt(650)];

  test('reports its position every minute and at the end', () => {
    expect(play([...watching, tvAt(650)]).status.currentTime).toBe(600);
    expect(play(onTv).status.currentTime).toBe(650);
    expect(play([...onTv, tvAt(659)]).effectTypes).toEqual([]);
    expect(play([...onTv, tvAt(661)]).effects).toMatchObject([{ do: 'reportProgress', position: 661 }]);
    expect(play([...onTv, { type: 'receiverDisconnected' }]).effects).toMatchObject([
      { do: 'reportProgress', position: 650 },
    ]);
    expect(play([...onTv, { type: 'exitPressed' }]).effects.at(-1)).toMatchObject({ position: 650 });
  });

  test('continues on Resume, even if its remote has paused it', () => {
    const foundOnReceiver: PlayerEvent = { type: 'foundOnReceiver', position: 650 };
    expect(play([...watching, foundOnReceiver]).effectTypes).toEqual(['seek', 'resumeOnReceiver']);
    // Here the user hasn't pressed Resume: the phone was paused, and only reloaded its stream.
    expect(play([...watching, { type: 'playPressed' }, foundOnReceiver]).effectTypes).toEqual(['seek']);
  });

  test('hands its position back to the phone', () => {
    const resumed = play([...onTv, { type: 'receiverDisconnected' }, { type: 'playPressed' }]);
    expect(resumed.effects).toMatchObject([
      { do: 'seek', position: 650 },
      { do: 'reportProgress', position: 650 },
    ]);
    // Until the seek is done, the phone's old position would make the bar jump.
    expect(resumed.status).toMatchObject({ paused: false, seeking: true });
  });
});

describe('a stream that breaks off', () => {
  const partnerContext = { ...FILM, canRenew: true };
  const broken: PlayerEvent[] = [...watching, { type: 'failed', message: 'gone' }];
  const renewed: PlayerEvent[] = [{ type: 'streamRenewed' }, { type: 'loadStarted' }, loaded];

  test('continues at the same position with a new stream', () => {
    expect(play(broken, partnerContext)).toMatchObject({
      hasFailed: false,
      effects: [{ do: 'reportProgress', position: 600, isLeaving: true }, { do: 'renewStream' }],
    });
    expect(play([...broken, ...renewed], partnerContext)).toMatchObject({
      waitingFor: false,
      status: { paused: false, currentTime: 600 },
      effects: [{ do: 'seek', position: 600 }, { do: 'reportProgress', position: 600 }, { do: 'cast' }],
    });
  });

  test('fails if a new one is refused or breaks off at the same position', () => {
    const noNewStream: PlayerEvent[] = [...broken, { type: 'streamRefused', message: 'gone' }];
    expect(play(noNewStream, partnerContext)).toMatchObject({ hasFailed: true, status: { controls: true } });
    const brokenAgain: PlayerEvent[] = [
      ...broken,
      ...renewed,
      { type: 'seekDone', position: 600 },
      progressedTo(601),
    ];
    expect(play([...brokenAgain, { type: 'failed' }], partnerContext).hasFailed).toBe(true);
    expect(
      play([...brokenAgain, progressedTo(700), { type: 'failed' }], partnerContext).effectTypes,
    ).toContain('renewStream');
    // After a long pause, another failure triggers another retry.
    const [, , renewal] = transitionPlayer(
      play(brokenAgain, partnerContext),
      { type: 'failed' },
      { ...partnerContext, now: 9e7 },
    );
    expect(renewal).toEqual({ do: 'renewStream' });
  });

  test('continues when the connection returns', () => {
    const offline = play([...broken, { type: 'tapped' }, { type: 'hideTimerEnded' }], {
      ...partnerContext,
      isOffline: true,
    });
    expect(offline).toMatchObject({ waitingFor: 'connection', status: { controls: true, loading: false } });
    expect(transitionPlayer(offline, { type: 'connected' }, partnerContext)[1]).toEqual({
      do: 'renewStream',
    });
    const [trailer, ...effects] = transitionPlayer(
      { ...offline, isFullScreen: false },
      { type: 'connected' },
      FILM,
    );
    expect([trailer.waitingFor, effects]).toEqual([false, []]);
  });
});

describe('leaving', () => {
  test('reports the position once, however often "back" is pressed', () => {
    const afterLeaving: PlayerEvent[] = [...watching, { type: 'exitPressed' }];
    expect(play(afterLeaving).effects).toMatchObject([
      { do: 'reportWatchTime', position: 600, isLeaving: true },
      { do: 'leaveFullScreen' },
      { do: 'reportProgress', position: 600, status: { duration: 1800 }, isLeaving: true },
    ]);
    expect(play([...afterLeaving, { type: 'exitPressed' }]).effectTypes).toEqual([]);
    expect(play([...afterLeaving, { type: 'fullScreenLeft' }]).effectTypes).toEqual([]);
  });

  test('sends no reports about the old title after opening a suggestion', () => {
    const afterLeaving: PlayerEvent[] = [
      ...watching,
      { type: 'endReached' },
      { type: 'suggestionPressed', title: {} },
    ];
    expect(play(afterLeaving).effectTypes).toEqual(['reportWatchTime', 'playSuggestion']);
    expect(play([...afterLeaving, { type: 'exitPressed' }]).effectTypes).toEqual([]);
  });

  test.each([
    ['a film', [entered()], FILM],
    ['a trailer', [], { ...FILM, trailerAutoPlay: true }],
  ] satisfies [string, PlayerEvent[], PlayerContext][])(
    '%s stays paused if the user leaves the app while it loads',
    (_case, previousEvents, context) =>
      expect(
        play(
          [...previousEvents, { type: 'loadStarted' }, { type: 'appLeft', isInBackground: true }, loaded],
          context,
        ),
      ).toMatchObject({ status: { paused: true, controls: true } }),
  );

  test('keeps the old resume point if the video has not loaded yet', () =>
    expect(play([entered(1200), { type: 'exitPressed' }]).effectTypes).toEqual([
      'reportWatchTime',
      'leaveFullScreen',
    ]));

  test.each([
    ['in the background', true, ['reportWatchTime', 'reportProgress']],
    ['behind a phone call', false, []],
  ])('pauses while the app is %s', (_case, isInBackground, effectTypes) => {
    const { status, ...rest } = play([...watching, { type: 'appLeft', isInBackground }]);
    expect(status.paused).toBe(true);
    expect(rest.effectTypes).toEqual(effectTypes);
  });

  test('reports the position of a broken stream', () => {
    const broken: PlayerEvent[] = [...watching, { type: 'failed', message: 'gone' }];
    expect(play(broken)).toMatchObject({
      hasFailed: true,
      effects: [
        { do: 'reportProgress', position: 600 },
        { do: 'trackFailure' },
        { do: 'reportError', message: 'gone' },
        { do: 'notifyHost' },
      ],
    });
    expect(play([...broken, { type: 'errorReportAccepted' }, { type: 'failed' }]).effectTypes).toEqual([
      'trackFailure',
      'notifyHost',
    ]);
    expect(play([...broken, { type: 'exitPressed' }]).effectTypes).toContain('reportProgress');
  });
});
