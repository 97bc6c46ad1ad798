import type { ProviderRecord } from '@/constants/records';

/**
 * Makes a row of logos a single image for screen readers, labelled with all services, even those that don't fit. Inside
 * a button, `isFocusable` must be false: the label becomes part of the button's.
 */
export const getLogoRowLabelProps = (services: ProviderRecord[] = [], { isFocusable = true } = {}) =>
  services.length > 0 && {
    accessible: isFocusable,
    accessibilityRole: 'image' as const,
    accessibilityLabel: services.flatMap(({ name }) => name ?? []).join(', '),
  };
