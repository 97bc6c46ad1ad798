import { createElement, type ReactNode } from 'react';

/** What a panel may cover. Then it can still be seen, but neither a keyboard nor a screen reader finds it. */
export const Behind = ({ isCovered, children }: { isCovered: boolean; children: ReactNode }): ReactNode =>
  createElement('div', { inert: isCovered, style: { display: 'contents' } }, children);
