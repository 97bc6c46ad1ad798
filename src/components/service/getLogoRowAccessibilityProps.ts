import type { ProviderRecord } from '@/constants/records';

/**
 * Makes screen readers treat a row of logos as a single image. Its label names all services, even those that don't fit.
 * Inside a button, `isFocusable` must be false, so that this label becomes part of the button's label.
 */
export const getLogoRowAccessibilityProps = (services: ProviderRecord[] = [], { isFocusable = true } = {}) =>
  services.length > 0 && {
    accessible: isFocusable,
    accessibilityRole: 'image' as const,
    accessibilityLabel: services.flatMap(({ name }) => name ?? []).join(', '),
  };
