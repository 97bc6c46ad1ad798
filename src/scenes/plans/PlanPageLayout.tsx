import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BaseContainer } from '@/components/page/BaseContainer';
import { useBackKey } from '@/components/page/useBackKey';
import { useDarkStatusBarContent } from '@/components/page/useDarkStatusBarContent';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';

type PlanPageLayoutProps = {
  children: ReactNode;
  /** Adds a close button at the top right. */
  onClose?: () => void;
  /** Handles the phone's back key, which returns to the previous page by default. */
  onBackKey?: () => void;
};

/** The frame of the white pages on which users buy and cancel plans. */
export function PlanPageLayout({ children, onClose, onBackKey }: PlanPageLayoutProps) {
  const navigation = useAppNavigation();
  useBackKey(onBackKey ?? navigation.goBack);
  useDarkStatusBarContent();
  const { top, bottom, left, right } = useSafeAreaInsets();
  return (
    <BaseContainer edges={[]}>
      <View
        style={[
          styles.page,
          { paddingTop: top, paddingBottom: bottom, paddingLeft: left, paddingRight: right },
        ]}
      >
        <View style={styles.topLine} />
        {onClose && <BlackCloseButton onPress={onClose} style={styles.closeButton} />}
        {children}
      </View>
    </BaseContainer>
  );
}

export const BlackCloseButton = ({ onPress, style }: { onPress: () => void; style?: object }) => (
  <Touchable accessibilityLabel="Close" hitSlop={16} onPress={onPress} style={style}>
    <Image source={IMAGES.closeIcon_black} contentFit="contain" style={styles.closeIcon} />
  </Touchable>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  topLine: { height: 1, backgroundColor: color.lineOnWhite },
  closeButton: { alignSelf: 'flex-end', margin: moderateScale(20), marginBottom: moderateScale(8) },
  closeIcon: { width: moderateScale(16), height: moderateScale(16) },
});
