import { getSampleThumbnailUrl } from '../browser/sampleYouTube';
import { usesSampleServer } from '../browser/youTubeVideo';
import type * as PhoneVersion from './youTubeThumbnail.native';

export const getYouTubeThumbnailUrl: typeof PhoneVersion.getYouTubeThumbnailUrl = (id) =>
  usesSampleServer ? getSampleThumbnailUrl(id) : `https://i.ytimg.com/vi/${id}/hqdefault.jpg`;
