import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { textPreset } from './textPreset';

export const SectionTitle = textPreset({
  heading: 'section',
  fontStyle: 'semiBold',
  style: { fontSize: moderateScale(18), color: color.white },
});
