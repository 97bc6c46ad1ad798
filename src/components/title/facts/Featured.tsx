import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { createTextPreset } from '@/components/ui/text/textPreset';

/** A small, faded label, such as "Featured". */
export const Featured = createTextPreset({
  fontStyle: 'medium',
  style: { fontSize: moderateScale(12), color: color.white, opacity: 0.6 },
});
