import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { leaveApp, onBackKey } from '@/platform/backKey';
import { color } from '@/theme/colors';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AppText } from '@/components/ui/text/AppText';
import { BackgroundImage } from '@/components/ui/image/BackgroundImage';
import { OopsMessage } from './OopsMessage';
import { ScreenFrame } from '../ScreenFrame';

type ErrorFallbackScreenProps = {
  /** Renders the failed content again. Undefined if nothing failed to render, as on the `ServerError` route. */
  onRetry?: () => void;
};

// Don't use `BaseContainer` here: its error boundary shows this screen, which would loop if the screen itself fails.
export function ErrorFallbackScreen({ onRetry }: ErrorFallbackScreenProps) {
  const navigation = useAppNavigation();
  useEffect(
    () =>
      onBackKey(() => {
        // Android keeps the app in memory, so without this retry, users who reopen it would still see the error.
        onRetry?.();
        leaveApp();
        return true;
      }),
    [onRetry],
  );
  const goHome = () => {
    navigation.navigate('HomeScreen');
    // Clear the error, too, because the failed page may be Home itself, or a tab that the user returns to.
    onRetry?.();
  };
  return (
    <ScreenFrame background={<BackgroundImage />}>
      <OopsMessage>
        <Touchable onPress={goHome} style={styles.homeButton}>
          <AppText text={UI_TEXT.backToHome} style={styles.label} />
        </Touchable>
      </OopsMessage>
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({
  homeButton: {
    width: 200,
    alignItems: 'center',
    paddingVertical: 11,
    borderWidth: 1,
    borderRadius: 30,
    borderColor: color.accent,
    backgroundColor: color.black,
  },
  label: { color: color.accent, fontSize: 18 },
});
