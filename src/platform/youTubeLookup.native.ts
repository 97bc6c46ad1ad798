import { getYoutubeMeta } from 'react-native-youtube-iframe';
import type * as Browser from './youTubeLookup';

export const lookUpYouTubeVideo: typeof Browser.lookUpYouTubeVideo = (id) =>
  getYoutubeMeta(id).catch(() => null);
