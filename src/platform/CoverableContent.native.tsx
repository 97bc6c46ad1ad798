import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

export const CoverableContent = ({
  isCovered,
  children,
}: {
  isCovered: boolean;
  children: ReactNode;
}): ReactNode => (
  <View aria-hidden={isCovered} style={[StyleSheet.absoluteFill, styles.content]}>
    {children}
  </View>
);

const styles = StyleSheet.create({ content: { pointerEvents: 'box-none' } });
