import { LayoutAnimation } from 'react-native';
import { lockLandscape, lockPortrait } from '@/platform/orientation';
import type { TitlePage } from '../titlePage';

/** Rotates the phone only after the player has resized. */
const TURNS_AFTER = 100;

export function toggleFullScreen(page: TitlePage): void {
  LayoutAnimation.configureNext(LayoutAnimation.create(200, 'easeInEaseOut', 'opacity'));
  page.frame.current?.scrollToTop();
  page.tell({ type: 'fullScreenToggled' });
  setTimeout(() => (page.now().isFullScreen ? lockLandscape() : lockPortrait()), TURNS_AFTER);
}

export function leaveFullScreen(page: TitlePage): void {
  if (page.now().isFullScreen) toggleFullScreen(page);
}
