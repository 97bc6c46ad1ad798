import { createElement, type ReactNode } from 'react';
import type { TouchableOpacityProps } from 'react-native';

const cachedMargins = new Map<string, ReactNode>();

/**
 * Extends the touch area of a small button. Browsers don't support `hitSlop`, so they need an element there. Buttons
 * with the same margin share one element, so that React never re-renders it.
 */
export function touchMargin(size: TouchableOpacityProps['hitSlop']): ReactNode {
  if (!size) return null;
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof size === 'number' ? { top: size, right: size, bottom: size, left: size } : size;
  const inset = `${-top}px ${-right}px ${-bottom}px ${-left}px`;
  if (!cachedMargins.has(inset))
    cachedMargins.set(inset, createElement('div', { style: { position: 'absolute', inset } }));
  return cachedMargins.get(inset);
}
