import type { ProviderRecord } from '@/constants/records';
import { config } from '@/platform/config';

// Links bring a service without its icon, and under a short name of their own.
const ICONS: Record<string, string> = {
  'lionsgate play': 'lionsgateicon-346.jpg',
  shemaroome: 'shemarooicon-762.jpg',
  'fuse+': 'fuseicon-128.jpg',
  shortstv: 'shortstvicon-827.png',
  docubay: 'docubayicon-553.jpg',
  'curiosity stream': 'curiositystreamicon-772.jpg',
  zee: 'zee5icon-749.jpg',
  sony: 'sonylivicon-52.jpg',
  'sun nxt': 'sunnxticon-577.jpg',
  dust: 'dusticon-523.jpg',
  'hallmark movies now': 'hallmarkmoviesnowicon-490.jpg',
  'tastemade+': 'tastemadeicon-931.jpg',
};

/** Nothing for a service that has no icon. */
export function partnerIcon({ icon_url, name = '' }: ProviderRecord): string | undefined {
  if (icon_url) return icon_url;
  const key = name.toLowerCase();
  return Object.hasOwn(ICONS, key) ? `${config.IMAGE_HOST_URL}images/${ICONS[key]}` : undefined;
}
