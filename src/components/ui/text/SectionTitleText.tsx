import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText, type AppTextProps } from './AppText';

type SectionTitleTextProps = AppTextProps & { text: string };

/** A smaller `SectionTitle` with a left margin. Trims its text. */
export const SectionTitleText = memo(function SectionTitleText({
  text,
  style,
  ...props
}: SectionTitleTextProps) {
  return (
    <AppText
      heading="section"
      fontStyle="semiBold"
      {...props}
      text={text.trim()}
      style={[styles.heading, style]}
    />
  );
});

const styles = StyleSheet.create({
  heading: { color: color.white, fontSize: moderateScale(16), marginLeft: 10 },
});
