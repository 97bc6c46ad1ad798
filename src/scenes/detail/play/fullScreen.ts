import { LayoutAnimation } from 'react-native';
import { lockLandscape, lockPortrait } from '@/platform/orientation';
import type { TitlePage } from '../titlePage';

/** Lets the player start resizing before the phone rotates. */
const ROTATION_DELAY = 100;

export function toggleFullScreen(page: TitlePage): void {
  LayoutAnimation.configureNext(LayoutAnimation.create(200, 'easeInEaseOut', 'opacity'));
  page.container.current?.scrollToTop();
  page.dispatch({ type: 'fullScreenToggled' });
  setTimeout(() => (page.getState().isFullScreen ? lockLandscape() : lockPortrait()), ROTATION_DELAY);
}

export function leaveFullScreen(page: TitlePage): void {
  if (page.getState().isFullScreen) toggleFullScreen(page);
}
