import { sampleStill } from '../browser/sampleYouTube';
import { isSampleRun } from '../browser/youTubeVideo';
import type * as Phone from './youTubeStill.native';

/** Returns the URL of a video's thumbnail. */
export const youTubeStill: typeof Phone.youTubeStill = (id) =>
  isSampleRun ? sampleStill(id) : `https://i.ytimg.com/vi/${id}/hqdefault.jpg`;
