import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { textPreset } from '@/components/ui/text/textPreset';

export const Match = textPreset({
  fontStyle: 'bold',
  style: { fontSize: moderateScale(12), color: color.activeText },
});
