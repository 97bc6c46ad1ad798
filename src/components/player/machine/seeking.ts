import type { PlaybackStatus } from '../playerTypes';
import type { EventHandlers, Outcome } from './eventHandlers';
import { restartTimer, stoppedTimer, withChanges, type PlayerState } from './playerState';

export type SeekingEvent =
  | { type: 'skipPressed'; seconds: number }
  | { type: 'barDragged'; fraction: number }
  | { type: 'barReleased'; fraction: number }
  | { type: 'seekDone'; position: number };

/** In milliseconds. A seek may miss its target by this much, because finding the exact frame would take longer. */
export const SEEK_TOLERANCE = 50;
/** A seek is done when the video is within this many seconds of its target. */
const SEEK_COMPLETION_THRESHOLD = 2;

/** Jumps to another position when the user skips or uses the seek bar. */
export const seekingHandlers: EventHandlers<SeekingEvent> = {
  skipPressed: (state, { seconds }) => seekTo(state, state.status.currentTime + seconds),

  barDragged(state, { fraction }) {
    const { status } = state;
    const position = fraction * status.duration;
    const next = withChanges(state, { status: { scrubbing: true, currentTime: position }, ...stoppedTimer });
    return status.scrubbing ? [next] : [next, { do: 'playOnTv', position }];
  },

  barReleased(state, { fraction }) {
    const { status } = state;
    const position = fraction * status.duration;
    // Show no spinner if the video may already be at this position, because no event would hide it.
    return seekTo(state, position, { loading: !status.ended && position > status.playableDuration });
  },

  // Hide the spinner here. Otherwise, only progress would hide it, and a paused video makes none.
  seekDone: (state, { position }) =>
    state.status.scrubbing
      ? [state]
      : [withChanges(state, { status: { currentTime: position, seeking: false, loading: false } })],
};

export function seekTo(
  state: PlayerState,
  target: number,
  statusChanges: Partial<PlaybackStatus> = {},
): Outcome {
  const { status } = state;
  if (!status.duration) return [withChanges(state, { status: { scrubbing: false } })];
  const position = Math.min(Math.max(target, 0), status.duration);
  const ended = status.ended && position === status.duration;
  return [
    withChanges(state, {
      status: {
        ...statusChanges,
        controls: true,
        currentTime: position,
        seeking: true,
        scrubbing: false,
        ended,
      },
      ...restartTimer(state),
      isOutOfSyncWithTv: false,
      resumeAt: position,
      hasSeeked: true,
    }),
    { do: 'seek', position, tolerance: SEEK_TOLERANCE },
    { do: 'playOnTv', position },
  ];
}

/**
 * Progress reported during a seek would make the bar jump. Compare positions, because iPhones don't report the end of
 * a seek if the video was already there, such as at 0:00.
 */
export const isStillSeeking = ({ status }: PlayerState, position: number) =>
  status.seeking && Math.abs(position - status.currentTime) > SEEK_COMPLETION_THRESHOLD;
