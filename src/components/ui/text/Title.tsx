import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { createTextPreset } from './textPreset';

export const Title = createTextPreset({
  fontStyle: 'bold',
  style: { fontSize: moderateScale(16), color: color.white, textAlign: 'left' },
});
