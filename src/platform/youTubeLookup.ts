import { address } from '@/utils/encode';
import { isYouTubeId } from '@/utils/links';
import { isSampleRun } from './browser/youTubeVideo';

export type YouTubeFacts = { title: string; thumbnail_url?: string };

/** What YouTube tells about a video, or null when it does not know it. */
export async function lookUpYouTubeVideo(id: string): Promise<YouTubeFacts | null> {
  if (!isYouTubeId(id)) return null;
  if (isSampleRun) {
    const isKnown = !window.device.youTube.missing.includes(id);
    return isKnown ? { title: `Sample video ${id}` } : null;
  }
  const video = `https://www.youtube.com/watch?v=${id}`;
  try {
    const answer = await fetch(address`https://www.youtube.com/oembed?url=${video}&format=json`);
    return answer.ok ? await answer.json() : null;
  } catch {
    return null;
  }
}
