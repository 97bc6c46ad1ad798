import { createElement, type ReactNode } from 'react';
import type { TouchableOpacityProps } from 'react-native';

const known = new Map<string, ReactNode>();

/**
 * The room around a small button that belongs to it. A browser knows no `hitSlop`, so something has to lie there. It is
 * the same element for all buttons of a kind, which React then never draws anew.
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
  if (!known.has(inset)) known.set(inset, createElement('div', { style: { position: 'absolute', inset } }));
  return known.get(inset);
}
