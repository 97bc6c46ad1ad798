import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { textPreset } from '@/components/ui/text/textPreset';

export const Featured = textPreset({
  fontStyle: 'medium',
  style: { fontSize: moderateScale(12), color: color.white, opacity: 0.6 },
});
