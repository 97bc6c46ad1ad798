import { createListenerList } from '@/utils/listenerList';
import { deviceControls } from '../browser/device';

export type CastReceiver = { deviceId: string; friendlyName: string; capabilities: string[] };

export type CastState = {
  receivers: CastReceiver[];
  connectedReceiver: CastReceiver | null;
  /** Whether a receiver is connected and ready to play. */
  canPlay: boolean;
};

/** `id` identifies the film or episode, because its URL may be different each time. */
type CastMedia = { url: string; startTime: number; id?: string };

export type Cast = {
  /** Returns the same object until the state changes, as `useSyncExternalStore` requires. */
  state(): CastState;
  /** Calls the listener when the state changes. On phones, this also starts the search for receivers. */
  onChange(listener: () => void): () => void;
  /** Returns false if the receiver can't be reached. */
  connect(deviceId: string): Promise<boolean>;
  disconnect(): Promise<void>;
  /** Returns whether the receiver has accepted the stream. */
  play(media: CastMedia): Promise<boolean>;
  /** Returns the receiver's position in this film or episode, or undefined if the receiver isn't playing it. */
  getPosition(id: string): Promise<number | undefined>;
  resume(): void;
  /** Calls the listener with the receiver's progress, in seconds. */
  onProgress(listener: (position: number, duration: number) => void): () => void;
};

const changeListeners = createListenerList();
const playedMedia: CastMedia[] = [];
const progressListeners = createListenerList<[position: number, duration: number]>();
/** The receiver's position in seconds. Undefined before the first video, and once a video has ended. */
let position: number | undefined;

let state: CastState = {
  receivers: [
    { deviceId: 'sample-tv', friendlyName: 'Living room TV', capabilities: ['VideoOut', 'AudioOut'] },
    { deviceId: 'sample-speaker', friendlyName: 'Kitchen speaker', capabilities: ['AudioOut'] },
  ],
  connectedReceiver: null,
  canPlay: false,
};

function updateState(changes: Partial<CastState>) {
  state = { ...state, ...changes };
  changeListeners.notify();
}

export const cast: Cast = {
  state: () => state,
  onChange: changeListeners.add,
  connect: async (deviceId) => {
    const connectedReceiver = state.receivers.find((receiver) => receiver.deviceId === deviceId);
    if (connectedReceiver) updateState({ connectedReceiver, canPlay: true });
    return Boolean(connectedReceiver);
  },
  disconnect: async () => {
    if (state.connectedReceiver) updateState({ connectedReceiver: null, canPlay: false });
  },
  play: async (media) => {
    if (!state.canPlay) return false;
    playedMedia.push(media);
    position = media.startTime;
    return true;
  },
  getPosition: async (id) => (playedMedia.at(-1)?.id === id ? position : undefined),
  resume: () => {},
  onProgress: progressListeners.add,
};

declare module '../browser/device' {
  interface DeviceControls {
    cast: {
      played: CastMedia[];
      setReceivers(receivers: CastReceiver[]): void;
      connect(deviceId: string): Promise<boolean>;
      progress(position: number, duration: number): void;
    };
  }
}
deviceControls.add('cast', {
  played: playedMedia,
  setReceivers: (receivers) => updateState({ receivers }),
  connect: cast.connect,
  progress(newPosition, duration) {
    position = newPosition < duration ? newPosition : undefined;
    progressListeners.notify(newPosition, duration);
  },
});
