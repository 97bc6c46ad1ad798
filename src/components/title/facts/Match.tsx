import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { createTextPreset } from '@/components/ui/text/textPreset';

/** How well a title matches the user's taste, such as "97% Match". */
export const Match = createTextPreset({
  fontStyle: 'bold',
  style: { fontSize: moderateScale(12), color: color.activeText },
});
