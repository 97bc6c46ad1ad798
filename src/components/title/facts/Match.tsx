import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { createTextPreset } from '@/components/ui/text/textPreset';

export const Match = createTextPreset({
  fontStyle: 'bold',
  style: { fontSize: moderateScale(12), color: color.active },
});
