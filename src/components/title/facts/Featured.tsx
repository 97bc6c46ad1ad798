import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { createTextPreset } from '@/components/ui/text/textPreset';

export const Featured = createTextPreset({
  fontStyle: 'medium',
  style: { fontSize: moderateScale(12), color: color.white, opacity: 0.6 },
});
