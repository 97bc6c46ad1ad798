import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { createTextPreset } from './textPreset';

/** Bold text, such as a name. Unlike `SectionTitle`, it isn't a heading for screen readers. */
export const Title = createTextPreset({
  fontStyle: 'bold',
  style: { fontSize: moderateScale(16), color: color.white, textAlign: 'left' },
});
