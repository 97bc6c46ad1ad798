export type YouTubeState = 'unstarted' | 'video cued' | 'buffering' | 'playing' | 'paused' | 'ended';

export type YouTubeHandlers = {
  onReady(): void;
  onChangeState(state: YouTubeState): void;
  onError(error: string): void;
};

export type YouTubeVideoHandle = {
  play(): void;
  pause(): void;
  seek(position: number): void;
  duration(): number;
  currentTime(): number;
  close(): void;
};
