import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { textPreset } from './textPreset';

export const Title = textPreset({
  fontStyle: 'bold',
  style: { fontSize: moderateScale(16), color: color.white, textAlign: 'left' },
});
