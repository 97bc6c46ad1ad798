import type { ProviderRecord } from '@/constants/records';
import { config } from '@/platform/config';
import { findKnownService } from '@/utils/knownServices';

export function getPartnerIconUrl({ icon_url, name }: ProviderRecord): string | undefined {
  if (icon_url) return icon_url;
  const iconFile = findKnownService(name)?.iconFile;
  return iconFile && `${config.IMAGE_HOST_URL}images/${iconFile}`;
}
