import { memo } from 'react';
import { LinearGradient, type LinearGradientProps } from 'expo-linear-gradient';

type GradientViewProps = Pick<LinearGradientProps, 'style' | 'children'> &
  Partial<Pick<LinearGradientProps, 'colors' | 'start' | 'end' | 'locations'>>;

const FADE_TO_BACKGROUND = ['#16073100', '#160731FC', '#160731'] as const;
const TOP = { x: 0, y: 0 };
const BOTTOM = { x: 0, y: 1 };

export const GradientView = memo(function GradientView({
  colors = FADE_TO_BACKGROUND,
  start = TOP,
  end = BOTTOM,
  ...props
}: GradientViewProps) {
  return <LinearGradient colors={colors} start={start} end={end} {...props} />;
});
