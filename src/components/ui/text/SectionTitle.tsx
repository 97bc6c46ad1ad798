import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { textPreset } from './textPreset';

export const SectionTitle = textPreset('semiBold', { fontSize: moderateScale(18), color: color.white });
