import { memo } from 'react';
import { BackgroundPicture } from '@/components/ui/picture/BackgroundPicture';
import { BaseContainer } from './BaseContainer';
import type { ScreenFrameProps } from './ScreenFrame';

export const ScreenBackground = memo(function ScreenBackground(frame: ScreenFrameProps) {
  return <BaseContainer {...frame} background={<BackgroundPicture />} />;
});
