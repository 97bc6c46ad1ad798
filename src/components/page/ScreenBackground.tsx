import { memo } from 'react';
import { BackgroundImage } from '@/components/ui/image/BackgroundImage';
import { BaseContainer } from './BaseContainer';
import type { ScreenFrameProps } from './ScreenFrame';

export const ScreenBackground = memo(function ScreenBackground(frame: Omit<ScreenFrameProps, 'background'>) {
  return <BaseContainer {...frame} background={<BackgroundImage />} />;
});
