import type { ProviderRecord } from '@/constants/records';

/**
 * Makes one picture of a row of logos, with the names of all services, also of those that found no room. Inside a button
 * it becomes part of the button's name; elsewhere it has to be a stop of its own.
 */
export const spokenLogos = (services: ProviderRecord[] = [], isStop = true) =>
  services.length > 0 && {
    accessible: isStop,
    accessibilityRole: 'image' as const,
    accessibilityLabel: services.flatMap(({ name }) => name ?? []).join(', '),
  };
