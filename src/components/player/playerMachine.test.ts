import { describe, expect, test } from 'vitest';
import {
  transitionPlayer,
  initialPlayerState,
  resumeSeconds,
  type PlayerEffect,
  type PlayerEvent,
  type PlayerScene,
} from './playerMachine';

const FILM: PlayerScene = {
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
function play(events: PlayerEvent[], scene = FILM) {
  let state = initialPlayerState;
  let effects: PlayerEffect[] = [];
  for (const event of events) [state, ...effects] = transitionPlayer(state, event, scene);
  return { ...state, effects, does: effects.map((effect) => effect.do) };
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
  test('resumes where the user stopped, and reports that position instead of 0', () => {
    const { status, effects } = play([entered(1200), { type: 'loadStarted' }, loaded]);
    expect(status).toMatchObject({ paused: false, loading: false, currentTime: 1200, duration: 1800 });
    expect(effects.slice(0, 2)).toEqual([
      { do: 'seek', position: 1200, tolerance: 0 },
      { do: 'report', position: 1200, status: { duration: 1800, ended: false, paused: false } },
    ]);
  });

  test('ignores progress while it seeks to the resume point', () => {
    const onTheWay = [entered(1200), loaded, progressedTo(0.2)];
    expect(play(onTheWay).status.currentTime).toBe(1200);
    expect(
      play([...onTheWay, { type: 'seekDone', position: 1200 }, progressedTo(1201)]).status.currentTime,
    ).toBe(1201);
  });

  test.each<[string, PlayerEvent[], number]>([
    ['before the film has loaded', [entered(), { type: 'placeFound', position: 1200 }, loaded], 1200],
    ['when it has begun', [entered(), loaded, progressedTo(4), { type: 'placeFound', position: 1200 }], 1200],
    ['after a while', [...watching, { type: 'placeFound', position: 1200 }], 600],
    [
      'after a jump',
      [entered(), loaded, { type: 'skipPressed', seconds: 10 }, { type: 'placeFound', position: 1200 }],
      10,
    ],
    [
      'when somebody has gone back to the start',
      [...watching, { type: 'barReleased', fraction: 0 }, { type: 'placeFound', position: 1200 }],
      0,
    ],
    ['as 0', [entered(), loaded, progressedTo(4), { type: 'placeFound', position: 0 }], 4],
  ])('a resume point that arrives %s leads to second $2, which is reported', (_when, events, position) => {
    const { status, effects } = play(events);
    expect(status.currentTime).toBe(position);
    expect(effects).toContainEqual(expect.objectContaining({ do: 'report', position }));
  });

  test.each([
    ['a guest', [entered(1200)], { ...FILM, isSignedIn: false }],
    ['a trailer', [], FILM],
  ] satisfies [string, PlayerEvent[], PlayerScene][])(
    '%s starts from the beginning, only with autoplay, and without reports',
    (_who, before, scene) => {
      expect(play([...before, loaded], scene)).toMatchObject({ status: { paused: true }, does: [] });
      const autoPlay = play([...before, loaded], { ...scene, trailerAutoPlay: true });
      expect(autoPlay.status).toMatchObject({ paused: false, currentTime: 0 });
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
  ])('resumes from %o at second %i', (point, seconds) => expect(resumeSeconds(point)).toBe(seconds));
});

describe('watching', () => {
  test('reports the position every minute, in case the phone dies', () => {
    expect(play([...watching, progressedTo(659)]).does).toEqual([]);
    expect(play([...watching, progressedTo(659), progressedTo(661)]).effects).toMatchObject([
      { do: 'report', position: 661 },
    ]);
  });

  test('reports the position on pause and play', () => {
    const paused = play([...watching, { type: 'playPressed' }]);
    expect(paused.effects).toEqual([{ do: 'report', position: 600, status: { paused: true } }]);
    // The user may have paused to use the controls, so they stay.
    expect(paused.hideTimer).toBe(0);
    const playing = play([...watching, { type: 'playPressed' }, { type: 'playPressed' }]);
    expect(playing.effects).toEqual([{ do: 'report', position: 600, status: { paused: false } }]);
    expect(playing.hideTimer).toBeGreaterThan(0);
  });

  test('adds up repeated skips, and stops at the start and end', () => {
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
    ['Back 10 seconds', [{ type: 'skipPressed', seconds: -10 }]],
    [
      'a tap on the left end of the bar',
      [
        { type: 'barDragged', fraction: 0 },
        { type: 'barReleased', fraction: 0 },
      ],
    ],
  ] satisfies [string, PlayerEvent[]][])(
    '%s at 0:00 keeps the time running, though iPhones report no seek there',
    (_what, jump) => {
      const atStart = [entered(), loaded, ...jump];
      expect(play([...atStart, progressedTo(0.25)]).status).toMatchObject({
        currentTime: 0.25,
        seeking: false,
      });
      const onTv: PlayerEvent[] = [loaded, { type: 'playPressed', paused: true }, ...jump];
      expect(play([entered(), ...onTv, { type: 'receiverProgressed', position: 1 }]).status.currentTime).toBe(
        1,
      );
    },
  );

  test('shows the dragged time, and seeks on release', () => {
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
    ['a trailer that waits for its person', [loaded]],
    [
      'a film below another page',
      [...watching, { type: 'hideTimeOver' }, { type: 'pauseAsked', paused: true }],
    ],
    [
      'a film after a phone call',
      [...watching, { type: 'hideTimeOver' }, { type: 'appLeft', isInBackground: false }],
    ],
    ['a film at its end', [...watching, { type: 'endReached' }]],
  ])('%s keeps the play button visible', (_video, before) =>
    expect(play([...before, { type: 'hideTimeOver' }]).status).toMatchObject({
      paused: true,
      controls: true,
    }),
  );

  test('shows the controls while buffering, and hides them some time afterwards', () => {
    const waiting: PlayerEvent[] = [
      ...watching,
      { type: 'hideTimeOver' },
      { type: 'buffering', isBuffering: true },
    ];
    expect(play(waiting)).toMatchObject({ status: { controls: true, loading: true }, hideTimer: 0 });
    expect(play([...waiting, { type: 'buffering', isBuffering: false }]).hideTimer).toBeGreaterThan(0);
  });

  test.each<[string, PlayerEvent[], boolean, boolean]>([
    ['come and stay for a keyboard', [{ type: 'controlsReached' }], true, true],
    [
      'go by themselves once it has left',
      [{ type: 'controlsReached' }, { type: 'controlsLeft' }],
      true,
      false,
    ],
    ['come and stay for a switch', [{ type: 'tapped', isWithoutFinger: true }], true, true],
    ['come for a while for a finger', [{ type: 'tapped', isWithoutFinger: false }], true, false],
    ['go for a tap, whoever holds them', [{ type: 'controlsReached' }, { type: 'tapped' }], false, false],
    ['come with a jump that was made without them', [{ type: 'skipPressed', seconds: 10 }], true, false],
  ])('hidden controls %s', (_how, events, controls, isHeld) => {
    const { status, hideTimer, ...state } = play([...watching, { type: 'hideTimeOver' }, ...events]);
    expect([status.controls, hideTimer > 0, state.areControlsInUse]).toEqual([controls, controls, isHeld]);
  });
});

describe('the end', () => {
  const ended: PlayerEvent[] = [...watching, { type: 'endReached' }];

  test('gives keyboard users more time, even though its panel covers the controls', () => {
    const covered: PlayerEvent[] = [{ type: 'endReached' }, { type: 'controlsLeft' }];
    expect(play([...watching, { type: 'controlsReached' }, ...covered]).areControlsInUse).toBe(true);
    expect(play([...watching, ...covered]).areControlsInUse).toBe(false);
  });

  test('suggests what to watch next, and reports a replay from 0', () => {
    const end = play(ended);
    expect(end).toMatchObject({
      isEndPanelShown: true,
      status: { ended: true, paused: true, currentTime: 1800 },
    });
    expect(end.effects).toEqual([{ do: 'report', position: 1800, status: end.status }]);

    const again = play([...ended, { type: 'playPressed' }]);
    expect(again).toMatchObject({ isEndPanelShown: false, status: { paused: false, currentTime: 0 } });
    expect(again.effects).toMatchObject([
      { do: 'seek', position: 0 },
      { do: 'report', position: 0, status: { ended: false, paused: false } },
    ]);
  });

  test('hides the spinner after a seek to the end, even if the phone reports buffering', () => {
    const more: PlayerEvent = { type: 'buffering', isBuffering: true };
    const jumped: PlayerEvent[] = [...watching, { type: 'barReleased', fraction: 1 }, more];
    expect(play([...jumped, { type: 'endReached' }]).status).toMatchObject({ ended: true, loading: false });
    expect(play([...jumped, { type: 'endReached' }, more]).status.loading).toBe(false);
  });

  test('the host can pause an ended video but not play it', () => {
    const asked = (paused: boolean) => play([...ended, { type: 'pauseAsked', paused }]).status;
    expect([asked(true), asked(false)]).toMatchObject([{ paused: true }, { paused: true }]);
  });

  test('only requests the next episode after the last one, and nothing after its trailer', () => {
    const last = { ...EPISODE, isLastEpisode: true };
    expect(play(ended, last)).toMatchObject({ isEndPanelShown: false, does: ['report', 'playNextEpisode'] });
    expect(play([loaded, { type: 'endReached' }], last)).toMatchObject({ status: { ended: true }, does: [] });
  });

  test('starts the next episode from the beginning, even after a resumed one', () => {
    const paused: PlayerEvent[] = [entered(1200), loaded, progressedTo(1300), { type: 'playPressed' }];
    const next: PlayerEvent[] = [...paused, { type: 'nextEpisodePressed' }];
    // The previous episode can be resumed from there later.
    expect(play(next, EPISODE).effects).toMatchObject([
      { do: 'report', position: 1200, status: { duration: 1800, ended: false } },
      { do: 'playNextEpisode' },
    ]);
    expect(play([...ended, { type: 'nextEpisodePressed' }], EPISODE).does).toEqual(['playNextEpisode']);
    expect(play([...next, { type: 'nextEpisodePressed' }], EPISODE).does).toEqual([]);
    // The old episode may still report progress for a moment.
    expect(play([...next, progressedTo(1301)], EPISODE).status.currentTime).toBe(0);
    expect(play([...next, { type: 'loadStarted' }, loaded], EPISODE)).toMatchObject({
      status: { currentTime: 0, paused: false },
      effects: [
        { do: 'report', position: 0 },
        { do: 'cast', position: 0 },
      ],
    });
  });
});

describe('a TV', () => {
  const tvAt = (position: number): PlayerEvent => ({ type: 'receiverProgressed', position });
  const onTv: PlayerEvent[] = [...watching, { type: 'playPressed', paused: true }, tvAt(650)];

  test('updates the saved position every minute, and when it or the user leaves', () => {
    expect(play([...watching, tvAt(650)]).status.currentTime).toBe(600);
    expect(play(onTv).status.currentTime).toBe(650);
    expect(play([...onTv, tvAt(659)]).does).toEqual([]);
    expect(play([...onTv, tvAt(661)]).effects).toMatchObject([{ do: 'report', position: 661 }]);
    expect(play([...onTv, { type: 'receiverLeft' }]).effects).toMatchObject([
      { do: 'report', position: 650 },
    ]);
    expect(play([...onTv, { type: 'leavePressed' }]).effects.at(-1)).toMatchObject({ position: 650 });
  });

  test('continues on Resume, even if its remote has paused it', () => {
    const found: PlayerEvent = { type: 'receiverFound', position: 650 };
    expect(play([...watching, found]).does).toEqual(['seek', 'resumeOnReceiver']);
    // Nobody pressed Resume here: the paused phone only reloaded its stream.
    expect(play([...watching, { type: 'playPressed' }, found]).does).toEqual(['seek']);
  });

  test('hands its position back to the phone', () => {
    const back = play([...onTv, { type: 'receiverLeft' }, { type: 'playPressed' }]);
    expect(back.effects).toMatchObject([
      { do: 'seek', position: 650 },
      { do: 'report', position: 650 },
    ]);
    // Until the seek is done, the phone's old position would make the bar jump.
    expect(back.status).toMatchObject({ paused: false, seeking: true });
  });
});

describe('a stream that breaks off', () => {
  const partner = { ...FILM, canRenew: true };
  const broken: PlayerEvent[] = [...watching, { type: 'failed', message: 'gone' }];
  const renewed: PlayerEvent[] = [{ type: 'streamRenewed' }, { type: 'loadStarted' }, loaded];

  test('is requested again, and continues at the same position', () => {
    expect(play(broken, partner)).toMatchObject({
      hasFailed: false,
      effects: [{ do: 'report', position: 600, isLeaving: true }, { do: 'renewStream' }],
    });
    expect(play([...broken, ...renewed], partner)).toMatchObject({
      isAwaited: false,
      status: { paused: false, currentTime: 600 },
      effects: [{ do: 'seek', position: 600 }, { do: 'report', position: 600 }, { do: 'cast' }],
    });
  });

  test('fails if there is no other, or that one breaks off at the same position', () => {
    const refused: PlayerEvent[] = [...broken, { type: 'streamRefused', message: 'gone' }];
    expect(play(refused, partner)).toMatchObject({ hasFailed: true, status: { controls: true } });
    const again: PlayerEvent[] = [
      ...broken,
      ...renewed,
      { type: 'seekDone', position: 600 },
      progressedTo(601),
    ];
    expect(play([...again, { type: 'failed' }], partner).hasFailed).toBe(true);
    expect(play([...again, progressedTo(700), { type: 'failed' }], partner).does).toContain('renewStream');
    // After a night on pause, it is worth another retry.
    const [, , asked] = transitionPlayer(play(again, partner), { type: 'failed' }, { ...partner, now: 9e7 });
    expect(asked).toEqual({ do: 'renewStream' });
  });

  test('waits for the connection with visible controls, and then continues by itself', () => {
    const offline = play([...broken, { type: 'tapped' }, { type: 'hideTimeOver' }], {
      ...partner,
      isOffline: true,
    });
    expect(offline).toMatchObject({ isAwaited: 'connection', status: { controls: true, loading: false } });
    expect(transitionPlayer(offline, { type: 'connected' }, partner)[1]).toEqual({ do: 'renewStream' });
    const [trailer, ...effects] = transitionPlayer(
      { ...offline, isFullScreen: false },
      { type: 'connected' },
      FILM,
    );
    expect([trailer.isAwaited, effects]).toEqual([false, []]);
  });
});

describe('leaving', () => {
  test('reports the position once, however often "back" is pressed', () => {
    const left: PlayerEvent[] = [...watching, { type: 'leavePressed' }];
    expect(play(left).effects).toMatchObject([
      { do: 'trackWatchTime', position: 600, isLeaving: true },
      { do: 'leaveFullScreen' },
      { do: 'report', position: 600, status: { duration: 1800 }, isLeaving: true },
    ]);
    expect(play([...left, { type: 'leavePressed' }]).does).toEqual([]);
    expect(play([...left, { type: 'fullScreenLeft' }]).does).toEqual([]);
  });

  test('for a suggested title sends no further reports about the old one', () => {
    const left: PlayerEvent[] = [
      ...watching,
      { type: 'endReached' },
      { type: 'suggestionPressed', title: {} },
    ];
    expect(play(left).does).toEqual(['trackWatchTime', 'playSuggestion']);
    expect(play([...left, { type: 'leavePressed' }]).does).toEqual([]);
  });

  test.each([
    ['a film', [entered()], FILM],
    ['a trailer', [], { ...FILM, trailerAutoPlay: true }],
  ] satisfies [string, PlayerEvent[], PlayerScene][])(
    '%s stays paused if the user leaves the app while it loads',
    (_video, before, scene) =>
      expect(
        play([...before, { type: 'loadStarted' }, { type: 'appLeft', isInBackground: true }, loaded], scene),
      ).toMatchObject({ status: { paused: true, controls: true } }),
  );

  test('keeps the old resume point if the video has not loaded yet', () =>
    expect(play([entered(1200), { type: 'leavePressed' }]).does).toEqual([
      'trackWatchTime',
      'leaveFullScreen',
    ]));

  test.each([
    ['background', true, ['trackWatchTime', 'report']],
    ['a phone call', false, []],
  ])('pauses for %s, and reports progress if the user may not return', (_what, isInBackground, does) => {
    const { status, ...rest } = play([...watching, { type: 'appLeft', isInBackground }]);
    expect(status.paused).toBe(true);
    expect(rest.does).toEqual(does);
  });

  test('reports the position of a broken stream, at once and on leaving', () => {
    const broken: PlayerEvent[] = [...watching, { type: 'failed', message: 'gone' }];
    expect(play(broken)).toMatchObject({
      hasFailed: true,
      effects: [
        { do: 'report', position: 600 },
        { do: 'trackFailure' },
        { do: 'reportError', message: 'gone' },
        { do: 'giveUp' },
      ],
    });
    expect(play([...broken, { type: 'errorReportAccepted' }, { type: 'failed' }]).does).toEqual([
      'trackFailure',
      'giveUp',
    ]);
    expect(play([...broken, { type: 'leavePressed' }]).does).toContain('report');
  });
});
