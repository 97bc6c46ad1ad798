import type { PlaybackResponse } from '@/constants/records';

/** Whether a partner refuses because the person watches on too many devices. */
export const isDeviceLimit = ({ success, status, message }: PlaybackResponse): boolean =>
  status === 429 || (success === false && !!message?.startsWith('Only five devices'));
