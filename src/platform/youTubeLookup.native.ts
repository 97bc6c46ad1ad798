import { getYoutubeMeta } from 'react-native-youtube-iframe';
import { isYouTubeId } from '@/utils/links';
import type * as Browser from './youTubeLookup';

export const lookUpYouTubeVideo: typeof Browser.lookUpYouTubeVideo = async (id) =>
  isYouTubeId(id) ? getYoutubeMeta(id).catch(() => null) : null;
