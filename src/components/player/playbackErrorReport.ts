import { constUrls } from '@/api/constUrls';
import { httpRequest, getErrorStatus } from '@/api/httpRequest';
import { platformName } from '@/platform/platformName';
import type { VideoMeta, VideoPlayerProps } from './playerTypes';

/** Removes URLs and keys, because they give access to protected streams. */
const redactSecrets = (message: string, { token, kid }: VideoMeta) =>
  [token, kid].reduce<string>(
    (text, secret) => (secret ? text.replaceAll(secret, '…') : text),
    message.replace(/\w+:\/\/\S+/g, '…'),
  );

export const createPlaybackErrorReport = (
  { data: title, provider, videoMeta = {} }: VideoPlayerProps,
  message?: string,
) => ({
  name: title?.name,
  release_year: title?.release_year ? String(title.release_year) : undefined,
  strimzo_id: videoMeta.strimzoId,
  provider: provider?.provider?._id,
  content_type: title?.content_type,
  mode_of_error: platformName(),
  error: message ? redactSecrets(message, videoMeta) : `Video error in ${platformName()}`,
});

/** Returns the response status, or undefined if there was no response. */
export async function sendPlaybackErrorReport(
  report: ReturnType<typeof createPlaybackErrorReport>,
): Promise<number | undefined> {
  try {
    return (await httpRequest.post(constUrls.postVideoPlayerReport, report)).status;
  } catch (error) {
    return getErrorStatus(error);
  }
}
