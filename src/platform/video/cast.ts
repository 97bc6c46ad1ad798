import { listenerList } from '@/utils/listenerList';
import { device } from '../browser/device';

export type CastReceiver = { deviceId: string; friendlyName: string; capabilities: string[] };

export type CastState = {
  receivers: CastReceiver[];
  connected: CastReceiver | null;
  /** The receiver is connected and waits for something to play. */
  canPlay: boolean;
};

type CastMedia = { url: string; startTime: number };

export type Cast = {
  /** The same object until something changes, as `useSyncExternalStore` wants it. */
  state(): CastState;
  onChange(listener: () => void): () => void;
  connect(deviceId: string): Promise<boolean>;
  disconnect(): Promise<void>;
  /** Answers whether the receiver has taken the stream. */
  play(media: CastMedia): Promise<boolean>;
  onProgress(listener: (position: number, duration: number) => void): () => void;
};

const changes = listenerList();
const played: CastMedia[] = [];
const progress = listenerList<[position: number, duration: number]>();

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
    if (state.canPlay) played.push(media);
    return state.canPlay;
  },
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
  progress: progress.tell,
});
