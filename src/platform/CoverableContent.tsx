import { createElement, type ReactNode } from 'react';

/** Content that a panel may cover. It stays visible, but a keyboard or screen reader can't reach it while covered. */
export const CoverableContent = ({
  isCovered,
  children,
}: {
  isCovered: boolean;
  children: ReactNode;
}): ReactNode => createElement('div', { inert: isCovered, style: { display: 'contents' } }, children);
