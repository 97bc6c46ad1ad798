import { describe, expect, test } from 'vitest';
import {
  playerAfter,
  playerAtStart,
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

/** Lets all events happen, and gives the last state with the effects of the last event. */
function play(events: PlayerEvent[], scene = FILM) {
  let state = playerAtStart;
  let effects: PlayerEffect[] = [];
  for (const event of events) [state, ...effects] = playerAfter(state, event, scene);
  return { ...state, effects, does: effects.map((effect) => effect.do) };
}

const entered = (resumeAt = 0): PlayerEvent => ({ type: 'fullScreenEntered', resumeAt });
const loaded: PlayerEvent = { type: 'loaded', duration: 1800 };
const at = (position: number): PlayerEvent => ({
  type: 'progressed',
  position,
  playableDuration: position + 50,
});
const watching = [entered(), { type: 'loadStarted' }, loaded, at(600)] satisfies PlayerEvent[];

describe('starting', () => {
  test('resumes where the person stopped, and tells that place and not 0', () => {
    const { status, effects } = play([entered(1200), { type: 'loadStarted' }, loaded]);
    expect(status).toMatchObject({ paused: false, loading: false, currentTime: 1200, duration: 1800 });
    expect(effects.slice(0, 2)).toEqual([
      { do: 'seek', position: 1200, tolerance: 0 },
      { do: 'report', position: 1200, status: { duration: 1800, ended: false, paused: false } },
    ]);
  });

  test('what the video tells on its way to the resume point does not move the bar', () => {
    const onTheWay = [entered(1200), loaded, at(0.2)];
    expect(play(onTheWay).status.currentTime).toBe(1200);
    expect(play([...onTheWay, { type: 'seekDone', position: 1200 }, at(1201)]).status.currentTime).toBe(1201);
  });

  test.each<[string, PlayerEvent[], number]>([
    ['before the film has loaded', [entered(), { type: 'placeFound', position: 1200 }, loaded], 1200],
    ['when it has begun', [entered(), loaded, at(4), { type: 'placeFound', position: 1200 }], 1200],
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
    ['as 0', [entered(), loaded, at(4), { type: 'placeFound', position: 0 }], 4],
  ])('a resume point that comes %s leads to %s, and that is told', (_when, events, position) => {
    const { status, effects } = play(events);
    expect(status.currentTime).toBe(position);
    expect(effects).toContainEqual(expect.objectContaining({ do: 'report', position }));
  });

  test.each([
    ['a guest', [entered(1200)], { ...FILM, isSignedIn: false }],
    ['a trailer', [], FILM],
  ] satisfies [string, PlayerEvent[], PlayerScene][])(
    '%s starts by itself only where trailers do, from the beginning, and is not reported',
    (_who, before, scene) => {
      expect(play([...before, loaded], scene)).toMatchObject({ status: { paused: true }, does: [] });
      const autoPlay = play([...before, loaded], { ...scene, trailerAutoPlay: true });
      expect(autoPlay.status).toMatchObject({ paused: false, currentTime: 0 });
    },
  );

  test('a trailer that fails does not keep the film from playing', () => {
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
  ])('the resume point %o is second %i', (point, seconds) => expect(resumeSeconds(point)).toBe(seconds));
});

describe('watching', () => {
  test('keeps the place each minute, for a phone can die', () => {
    expect(play([...watching, at(659)]).does).toEqual([]);
    expect(play([...watching, at(659), at(661)]).effects).toMatchObject([{ do: 'report', position: 661 }]);
  });

  test('pause and play are told with the place', () => {
    const paused = play([...watching, { type: 'playPressed' }]);
    expect(paused.effects).toEqual([{ do: 'report', position: 600, status: { paused: true } }]);
    // Somebody who pauses may be looking for the controls.
    expect(paused.hideTimer).toBe(0);
    const playing = play([...watching, { type: 'playPressed' }, { type: 'playPressed' }]);
    expect(playing.effects).toEqual([{ do: 'report', position: 600, status: { paused: false } }]);
    expect(playing.hideTimer).toBeGreaterThan(0);
  });

  test('taps on "10" add up at once, and end at the edges', () => {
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
    '%s at 0:00 does not stop the time, though an iPhone tells of no jump then',
    (_what, jump) => {
      const atStart = [entered(), loaded, ...jump];
      expect(play([...atStart, at(0.25)]).status).toMatchObject({ currentTime: 0.25, seeking: false });
      const onTv: PlayerEvent[] = [loaded, { type: 'playPressed', paused: true }, ...jump];
      expect(play([entered(), ...onTv, { type: 'receiverProgressed', position: 1 }]).status.currentTime).toBe(
        1,
      );
    },
  );

  test('the time follows the finger, and the video once it lets go', () => {
    const drag = (fraction: number): PlayerEvent => ({ type: 'barDragged', fraction });
    const dragging = play([...watching, drag(0.4), drag(0.5), at(601)]);
    expect(dragging).toMatchObject({ status: { currentTime: 900, scrubbing: true }, hideTimer: 0 });

    const released: PlayerEvent[] = [...watching, drag(0.4), { type: 'barReleased', fraction: 0.5 }];
    expect(play(released)).toMatchObject({
      status: { currentTime: 900, scrubbing: false, loading: true },
      effects: [{ do: 'seek', position: 900, tolerance: 50 }, { do: 'cast' }],
    });
    // A paused video makes no progress that could take the spinner away.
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
  ])('%s keeps the button that goes on', (_video, before) =>
    expect(play([...before, { type: 'hideTimeOver' }]).status).toMatchObject({
      paused: true,
      controls: true,
    }),
  );

  test('controls come back while the video waits, and go by themselves afterwards', () => {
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
    expect([status.controls, hideTimer > 0, state.isHeld]).toEqual([controls, controls, isHeld]);
  });
});

describe('the end', () => {
  const ended: PlayerEvent[] = [...watching, { type: 'endReached' }];

  test('leaves more time to who was at the controls by keyboard, though its panel covers them', () => {
    const covered: PlayerEvent[] = [{ type: 'endReached' }, { type: 'controlsLeft' }];
    expect(play([...watching, { type: 'controlsReached' }, ...covered]).isHeld).toBe(true);
    expect(play([...watching, ...covered]).isHeld).toBe(false);
  });

  test('offers what to watch next, and "replay" starts a viewing that can be resumed', () => {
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

  test('a jump there ends the waiting, whatever the phone says about more to come', () => {
    const more: PlayerEvent = { type: 'buffering', isBuffering: true };
    const jumped: PlayerEvent[] = [...watching, { type: 'barReleased', fraction: 1 }, more];
    expect(play([...jumped, { type: 'endReached' }]).status).toMatchObject({ ended: true, loading: false });
    expect(play([...jumped, { type: 'endReached' }, more]).status.loading).toBe(false);
  });

  test('the host can pause an ended video but not play it', () => {
    const asked = (paused: boolean) => play([...ended, { type: 'pauseAsked', paused }]).status;
    expect([asked(true), asked(false)]).toMatchObject([{ paused: true }, { paused: true }]);
  });

  test('the last episode only asks for the next one, and its trailer asks for nothing', () => {
    const last = { ...EPISODE, isLastEpisode: true };
    expect(play(ended, last)).toMatchObject({ isEndPanelShown: false, does: ['report', 'playNextEpisode'] });
    expect(play([loaded, { type: 'endReached' }], last)).toMatchObject({ status: { ended: true }, does: [] });
  });

  test('the next episode starts at its beginning, also after a resumed one', () => {
    const paused: PlayerEvent[] = [entered(1200), loaded, at(1300), { type: 'playPressed' }];
    const next: PlayerEvent[] = [...paused, { type: 'nextEpisodePressed' }];
    // Whoever comes back to the one before goes on where it was left.
    expect(play(next, EPISODE).effects).toMatchObject([
      { do: 'report', position: 1200, status: { duration: 1800, ended: false } },
      { do: 'playNextEpisode' },
    ]);
    expect(play([...ended, { type: 'nextEpisodePressed' }], EPISODE).does).toEqual(['playNextEpisode']);
    expect(play([...next, { type: 'nextEpisodePressed' }], EPISODE).does).toEqual([]);
    // The old episode may go on for a moment.
    expect(play([...next, at(1301)], EPISODE).status.currentTime).toBe(0);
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

  test('moves the place that is kept, each minute and when it or the person leaves', () => {
    expect(play([...watching, tvAt(650)]).status.currentTime).toBe(600);
    expect(play(onTv).status.currentTime).toBe(650);
    expect(play([...onTv, tvAt(659)]).does).toEqual([]);
    expect(play([...onTv, tvAt(661)]).effects).toMatchObject([{ do: 'report', position: 661 }]);
    expect(play([...onTv, { type: 'receiverLeft' }]).effects).toMatchObject([
      { do: 'report', position: 650 },
    ]);
    expect(play([...onTv, { type: 'leavePressed' }]).effects.at(-1)).toMatchObject({ position: 650 });
  });

  test('that has been paused by its remote goes on for whoever presses Resume', () => {
    const found: PlayerEvent = { type: 'receiverFound', position: 650 };
    expect(play([...watching, found]).does).toEqual(['seek', 'resumeOnReceiver']);
    // Here the stream of a phone that waits has only been loaded anew.
    expect(play([...watching, { type: 'playPressed' }, found]).does).toEqual(['seek']);
  });

  test('hands back to the phone where it has come', () => {
    const back = play([...onTv, { type: 'receiverLeft' }, { type: 'playPressed' }]);
    expect(back.effects).toMatchObject([
      { do: 'seek', position: 650 },
      { do: 'report', position: 650 },
    ]);
    // The picture from before the TV would make the bar jump.
    expect(back.status).toMatchObject({ paused: false, seeking: true });
  });
});

describe('a stream that breaks off', () => {
  const partner = { ...FILM, canRenew: true };
  const broken: PlayerEvent[] = [...watching, { type: 'failed', message: 'gone' }];
  const renewed: PlayerEvent[] = [{ type: 'streamRenewed' }, { type: 'loadStarted' }, loaded];

  test('is asked for anew, and goes on at the same place', () => {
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

  test('is given up when there is no other, or that one breaks off there as well', () => {
    const refused: PlayerEvent[] = [...broken, { type: 'streamRefused', message: 'gone' }];
    expect(play(refused, partner)).toMatchObject({ hasFailed: true, status: { controls: true } });
    const again: PlayerEvent[] = [...broken, ...renewed, { type: 'seekDone', position: 600 }, at(601)];
    expect(play([...again, { type: 'failed' }], partner).hasFailed).toBe(true);
    expect(play([...again, at(700), { type: 'failed' }], partner).does).toContain('renewStream');
    // Whoever has left it paused overnight wants to go on once more.
    const [, , asked] = playerAfter(play(again, partner), { type: 'failed' }, { ...partner, now: 9e7 });
    expect(asked).toEqual({ do: 'renewStream' });
  });

  test('waits for the connection with the way out in sight, and goes on by itself', () => {
    const offline = play([...broken, { type: 'tapped' }, { type: 'hideTimeOver' }], {
      ...partner,
      isOffline: true,
    });
    expect(offline).toMatchObject({ isAwaited: 'connection', status: { controls: true, loading: false } });
    expect(playerAfter(offline, { type: 'connected' }, partner)[1]).toEqual({ do: 'renewStream' });
    const [trailer, ...effects] = playerAfter(
      { ...offline, isFullScreen: false },
      { type: 'connected' },
      FILM,
    );
    expect([trailer.isAwaited, effects]).toEqual([false, []]);
  });
});

describe('leaving', () => {
  test('tells the place once, however often "back" is pressed', () => {
    const left: PlayerEvent[] = [...watching, { type: 'leavePressed' }];
    expect(play(left).effects).toMatchObject([
      { do: 'trackWatchTime', position: 600, isLeaving: true },
      { do: 'leaveFullScreen' },
      { do: 'report', position: 600, status: { duration: 1800 }, isLeaving: true },
    ]);
    expect(play([...left, { type: 'leavePressed' }]).does).toEqual([]);
    expect(play([...left, { type: 'fullScreenLeft' }]).does).toEqual([]);
  });

  test('for a suggested title, the old one has had its last word', () => {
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
    '%s that is left while it loads waits for its person',
    (_video, before, scene) =>
      expect(
        play([...before, { type: 'loadStarted' }, { type: 'appLeft', isInBackground: true }, loaded], scene),
      ).toMatchObject({ status: { paused: true, controls: true } }),
  );

  test('before the video has loaded, the old resume point stands', () =>
    expect(play([entered(1200), { type: 'leavePressed' }]).does).toEqual([
      'trackWatchTime',
      'leaveFullScreen',
    ]));

  test.each([
    ['background', true, ['trackWatchTime', 'report']],
    ['a phone call', false, []],
  ])('%s pauses the video, and only the first may be for good', (_what, isInBackground, does) => {
    const { status, ...rest } = play([...watching, { type: 'appLeft', isInBackground }]);
    expect(status.paused).toBe(true);
    expect(rest.does).toEqual(does);
  });

  test('a broken stream tells how far the person came, at once and on leaving', () => {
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
