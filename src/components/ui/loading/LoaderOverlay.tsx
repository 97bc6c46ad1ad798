import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Loader } from './Loader';

type LoaderOverlayProps = {
  /** Dims the content underneath. */
  overlay?: boolean;
  /** Leaves the header uncovered and moves the spinner up. */
  paddingTop?: boolean;
  /** Leaves the taller header of the reviews page uncovered. */
  paddingTopForReview?: boolean;
};

const SPINNER_SIZE = 35;

export const LoaderOverlay = memo(function LoaderOverlay({
  overlay = false,
  paddingTop = false,
  paddingTopForReview = false,
}: LoaderOverlayProps) {
  return (
    <View
      style={[
        styles.container,
        overlay && styles.dimming,
        paddingTop && styles.belowHeader,
        paddingTopForReview && styles.belowReviewHeader,
      ]}
    >
      <Loader size={SPINNER_SIZE} style={[styles.spinner, paddingTop && styles.raisedSpinner]} />
    </View>
  );
});

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: 0,
    zIndex: 999,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dimming: { backgroundColor: color.black, opacity: 0.5 },
  belowHeader: { top: moderateScale(90) },
  belowReviewHeader: { top: moderateScale(150) },
  spinner: { position: 'absolute', top: '50%', marginTop: -moderateScale(SPINNER_SIZE) / 2 },
  raisedSpinner: { top: '40%' },
});
