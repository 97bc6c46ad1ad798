import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { LoaderOverlay } from './LoaderOverlay';

type LoaderBoxProps = { mainContainer?: StyleProp<ViewStyle> };

/** A loader that takes up space on the page, unlike `LoaderOverlay`. */
export const LoaderBox = memo(function LoaderBox({ mainContainer }: LoaderBoxProps) {
  return (
    <View style={[styles.container, mainContainer]}>
      <LoaderOverlay />
    </View>
  );
});

const styles = StyleSheet.create({
  container: { height: 200, alignItems: 'center', justifyContent: 'center' },
});
