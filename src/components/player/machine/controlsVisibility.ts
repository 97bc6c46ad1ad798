import type { EventHandlers } from './eventHandlers';
import { restartTimer, stoppedTimer, withChanges, type PlayerState } from './playerState';

export type ControlsEvent =
  /** Shows or hides the controls. `isNonTouch` is true for presses by keyboard, switch or screen reader. */
  | { type: 'videoPressed'; isNonTouch?: boolean }
  | { type: 'controlsUseStarted' }
  | { type: 'controlsUseEnded' }
  | { type: 'hideTimerEnded' };

/** Without a video, the controls stay visible, so that the user can leave. */
const hasNoVideo = (state: PlayerState) => state.isSourceUnplayable || !!state.waitingFor;

/** Shows and hides the controls. Many other events also show them, such as a pause. */
export const controlsHandlers: EventHandlers<ControlsEvent> = {
  videoPressed(state, { isNonTouch }) {
    if (hasNoVideo(state)) return [state];
    return state.status.controls
      ? [withChanges(state, { status: { controls: false }, ...stoppedTimer, areControlsInUse: false })]
      : [
          withChanges(state, {
            status: { controls: true },
            ...restartTimer(state),
            areControlsInUse: isNonTouch,
          }),
        ];
  },

  controlsUseStarted: (state) => [
    withChanges(state, {
      status: { controls: true },
      ...(!state.status.controls && restartTimer(state)),
      areControlsInUse: true,
    }),
  ],

  // The end overlay takes the focus from the controls, but the user still needs more time.
  controlsUseEnded: (state) => [
    { ...state, areControlsInUse: state.areControlsInUse && state.isEndOverlayOpen },
  ],

  // Keep the controls visible while the video is paused, so that users who return find the play button.
  hideTimerEnded: (state) => [
    state.status.paused || hasNoVideo(state)
      ? state
      : withChanges(state, { status: { controls: false }, ...stoppedTimer }),
  ],
};
