import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { createTextPreset } from './textPreset';

/** The heading of a section. `SectionTitleText` is smaller and indented. */
export const SectionTitle = createTextPreset({
  heading: 'section',
  fontStyle: 'semiBold',
  style: { fontSize: moderateScale(18), color: color.white },
});
