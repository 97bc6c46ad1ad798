import type { ProviderRecord } from '@/constants/records';

/**
 * Makes a row of logos a single image for screen readers, labelled with all services, even those that don't fit. Inside
 * a button, `isStop` must be false: the label becomes part of the button's.
 */
export const getLogoRowLabelProps = (services: ProviderRecord[] = [], isStop = true) =>
  services.length > 0 && {
    accessible: isStop,
    accessibilityRole: 'image' as const,
    accessibilityLabel: services.flatMap(({ name }) => name ?? []).join(', '),
  };
