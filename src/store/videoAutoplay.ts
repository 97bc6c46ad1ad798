import { VIDEO_AUTOPLAY } from '@/constants/videoAutoplay';
import type { Connection } from '@/platform/network';
import type { AutoplayOption, VideoPlaybackSettings } from './types';

type AutoplaySetting = AutoplayOption['type'] | '';

const ALLOWED_CONNECTIONS: Record<AutoplaySetting, readonly Connection[]> = {
  '': [],
  [VIDEO_AUTOPLAY.WIFI_ONLY]: ['wifi'],
  [VIDEO_AUTOPLAY.WIFI_AND_4G_3G]: ['wifi', 'cellular'],
};

/** The user's choice for one kind of video, or "" if it must not autoplay. */
export const getAutoplaySetting = (
  settings: VideoPlaybackSettings,
  section: 'Trailers' | 'Next Video',
): AutoplaySetting =>
  settings.data.find(({ section_title }) => section_title === section)?.data.find(({ selected }) => selected)
    ?.type ?? '';

export const isAutoplayAllowed = (setting: AutoplaySetting, connection: Connection): boolean =>
  ALLOWED_CONNECTIONS[setting].includes(connection);
