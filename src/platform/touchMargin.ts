import { createElement, type ReactNode } from 'react';
import type { TouchableOpacityProps } from 'react-native';

const marginsByInset = new Map<string, ReactNode>();

/**
 * Renders an invisible element that extends the touch area of a small button, because browsers don't support `hitSlop`.
 * Buttons with the same margin share one React element, so that React doesn't re-render it.
 */
export function renderTouchMargin(hitSlop: TouchableOpacityProps['hitSlop']): ReactNode {
  if (!hitSlop) return null;
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof hitSlop === 'number'
    ? { top: hitSlop, right: hitSlop, bottom: hitSlop, left: hitSlop }
    : hitSlop;
  const inset = `${-top}px ${-right}px ${-bottom}px ${-left}px`;
  if (!marginsByInset.has(inset))
    marginsByInset.set(inset, createElement('div', { style: { position: 'absolute', inset } }));
  return marginsByInset.get(inset);
}
