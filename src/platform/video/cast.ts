import { createListenerList } from '@/utils/listenerList';
import { device } from '../browser/device';

export type CastReceiver = { deviceId: string; friendlyName: string; capabilities: string[] };

export type CastState = {
  receivers: CastReceiver[];
  connected: CastReceiver | null;
  /** A receiver is connected and can be given something to play. */
  canPlay: boolean;
};

/** `id` identifies the film or episode, whose URL may be different each time. */
type CastMedia = { url: string; startTime: number; id?: string };

export type Cast = {
  /** Returns the same object until something changes, as `useSyncExternalStore` requires. */
  state(): CastState;
  onChange(listener: () => void): () => void;
  connect(deviceId: string): Promise<boolean>;
  disconnect(): Promise<void>;
  /** Returns whether the receiver has accepted the stream. */
  play(media: CastMedia): Promise<boolean>;
  /** Returns the receiver's position in this film or episode, or undefined if it isn't playing that. */
  positionIn(id: string): Promise<number | undefined>;
  /** Resumes playback if the receiver has paused. */
  resume(): void;
  onProgress(listener: (position: number, duration: number) => void): () => void;
};

const changes = createListenerList();
const played: CastMedia[] = [];
const progress = createListenerList<[position: number, duration: number]>();
/** Undefined once the video has played to its end. */
let position: number | undefined;

let state: CastState = {
  receivers: [
    { deviceId: 'sample-tv', friendlyName: 'Living room TV', capabilities: ['VideoOut', 'AudioOut'] },
    { deviceId: 'sample-speaker', friendlyName: 'Kitchen speaker', capabilities: ['AudioOut'] },
  ],
  connected: null,
  canPlay: false,
};

function change(changed: Partial<CastState>) {
  state = { ...state, ...changed };
  changes.notify();
}

export const cast: Cast = {
  state: () => state,
  onChange: changes.add,
  connect: async (deviceId) => {
    const connected = state.receivers.find((receiver) => receiver.deviceId === deviceId);
    if (connected) change({ connected, canPlay: true });
    return Boolean(connected);
  },
  disconnect: async () => {
    if (state.connected) change({ connected: null, canPlay: false });
  },
  play: async (media) => {
    if (!state.canPlay) return false;
    played.push(media);
    position = media.startTime;
    return true;
  },
  positionIn: async (id) => (played.at(-1)?.id === id ? position : undefined),
  resume: () => {},
  onProgress: progress.add,
};

declare module '../browser/device' {
  interface DeviceControls {
    cast: {
      /** What the connected receiver was asked to play. */
      played: CastMedia[];
      setReceivers(receivers: CastReceiver[]): void;
      connect(deviceId: string): Promise<boolean>;
      progress(position: number, duration: number): void;
    };
  }
}
device.add('cast', {
  played,
  setReceivers: (receivers) => change({ receivers }),
  connect: cast.connect,
  progress(place, duration) {
    position = place < duration ? place : undefined;
    progress.notify(place, duration);
  },
});
