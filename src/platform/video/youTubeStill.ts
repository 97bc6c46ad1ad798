import { sampleThumbnail } from '../browser/sampleYouTube';
import { isSampleRun } from '../browser/youTubeVideo';
import type * as Phone from './youTubeStill.native';

/** Returns the URL of a video's thumbnail. */
export const youTubeThumbnail: typeof Phone.youTubeThumbnail = (id) =>
  isSampleRun ? sampleThumbnail(id) : `https://i.ytimg.com/vi/${id}/hqdefault.jpg`;
