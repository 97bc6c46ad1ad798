import { VIDEO_AUTOPLAY } from '@/constants/videoAutoplay';
import type { VideoPlaybackSettings } from '../types';

const createSection = (section_title: string): VideoPlaybackSettings['data'][number] => ({
  section_title,
  data: [
    { title: 'Wifi Only', selected: true, type: VIDEO_AUTOPLAY.WIFI_ONLY },
    { title: 'Wifi + 4G/3G', selected: false, type: VIDEO_AUTOPLAY.WIFI_AND_4G_3G },
  ],
});

/**
 * Phones save these labels together with the user's choice, so they keep the old labels even if you change them here.
 * `useCanAutoplay` finds a section by its title.
 */
export const initialVideoSettings: VideoPlaybackSettings = {
  data: [createSection('Trailers'), createSection('Next Video')],
};
