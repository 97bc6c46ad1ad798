import { memo } from 'react';
import { BackgroundPicture } from '@/components/ui/picture/BackgroundPicture';
import { BaseContainer } from './BaseContainer';
import type { ScreenFrameProps } from './ScreenFrame';

export const ScreenBackground = memo(function ScreenBackground(frame: Omit<ScreenFrameProps, 'background'>) {
  return <BaseContainer {...frame} background={<BackgroundPicture />} />;
});
