import { listenerList } from '@/utils/listenerList';
import { device } from '../browser/device';

export type CastReceiver = { deviceId: string; friendlyName: string; capabilities: string[] };

export type CastState = {
  receivers: CastReceiver[];
  connected: CastReceiver | null;
  /** The receiver is connected and waits for something to play. */
  canPlay: boolean;
};

/** `id` is that of the film or episode, which can have another address each time. */
type CastMedia = { url: string; startTime: number; id?: string };

export type Cast = {
  /** The same object until something changes, as `useSyncExternalStore` wants it. */
  state(): CastState;
  onChange(listener: () => void): () => void;
  connect(deviceId: string): Promise<boolean>;
  disconnect(): Promise<void>;
  /** Answers whether the receiver has taken the stream. */
  play(media: CastMedia): Promise<boolean>;
  /** Where the receiver is in the film or episode with this id. Nothing when it plays something else, or nothing at all. */
  positionIn(id: string): Promise<number | undefined>;
  /** Lets the receiver play what it has paused. */
  resume(): void;
  onProgress(listener: (position: number, duration: number) => void): () => void;
};

const changes = listenerList();
const played: CastMedia[] = [];
const progress = listenerList<[position: number, duration: number]>();
/** Nothing once it has played to the end. */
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
  changes.tell();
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
    progress.tell(place, duration);
  },
});
