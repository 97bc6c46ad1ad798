import { castingHandlers, type CastingEvent } from './machine/casting';
import { controlsHandlers, type ControlsEvent } from './machine/controlsVisibility';
import type { EventHandlers, Outcome, PlayerContext } from './machine/eventHandlers';
import { interruptionHandlers, type InterruptionEvent } from './machine/interruptions';
import { leavingHandlers, type LeavingEvent } from './machine/leaving';
import type { PlayerState } from './machine/playerState';
import { playingHandlers, type PlayingEvent } from './machine/playing';
import { seekingHandlers, type SeekingEvent } from './machine/seeking';
import { startingHandlers, type StartingEvent } from './machine/starting';
import { watchNextHandlers, type WatchNextEvent } from './machine/watchNext';

/**
 * Events come from the user, the phone, the video, the TV that it's cast to, the servers, and the host, which is the
 * component that renders the player.
 */
export type PlayerEvent =
  | StartingEvent
  | PlayingEvent
  | SeekingEvent
  | ControlsEvent
  | CastingEvent
  | InterruptionEvent
  | WatchNextEvent
  | LeavingEvent;

const handlers: EventHandlers<PlayerEvent> = {
  ...startingHandlers,
  ...playingHandlers,
  ...seekingHandlers,
  ...controlsHandlers,
  ...castingHandlers,
  ...interruptionHandlers,
  ...watchNextHandlers,
  ...leavingHandlers,
};

/** Returns the player's state after an event, and what the player must do. */
export function transitionPlayer(state: PlayerState, event: PlayerEvent, context: PlayerContext): Outcome {
  // TypeScript can't tell that this handler belongs to this event.
  const handle = handlers[event.type] as (state: PlayerState, event: PlayerEvent & PlayerContext) => Outcome;
  return handle(state, { ...event, ...context });
}
