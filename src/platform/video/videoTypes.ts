export type VideoProtection = {
  kind: 'widevine' | 'fairplay';
  licenseUrl?: string;
  certificateUrl?: string;
  /** Some services issue a token for each stream, which their licence server requires. */
  token?: string;
  /** The ID of the key that decrypts the stream. */
  kid?: string;
};

export type SubtitleFile = {
  language: string;
  title: string;
  type: 'application/x-subrip' | 'text/vtt';
  uri: string;
};

export type MediaTrack = { index: number; language?: string; title?: string };

export type TrackChoice = {
  type: 'system' | 'disabled' | 'title' | 'language' | 'index';
  value?: string | number | null;
};

export type LoadedVideo = { duration: number; audioTracks: MediaTrack[]; textTracks: MediaTrack[] };
