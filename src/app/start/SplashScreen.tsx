import { useCallback, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  useFocusEffect,
  useNavigation,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import { useLogout } from '@/account/useLogout';
import { Image } from '@/platform/Image';
import { launchScreen } from '@/platform/launchScreen';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { runStartup } from './startup';

/** The first screen. It runs the app's startup, and then gives way to the tabs or a linked page. */
export function SplashScreen() {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const [endSession] = useLogout();
  const isStartupDone = useRef(false);
  const hasStarted = useRef(false);

  useEffect(() => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    void runStartup(navigation, endSession).then(() => {
      isStartupDone.current = true;
    });
  }, [navigation, endSession]);

  // If a link has opened a page on top of this screen, going back must lead to the tabs.
  useFocusEffect(
    useCallback(() => {
      if (isStartupDone.current) navigation.reset({ index: 0, routes: [{ name: 'MainStack' }] });
      // Once the next page has rendered, hide the native launch screen, because not every page does so itself.
      return launchScreen.hide;
    }, [navigation]),
  );

  return (
    <View style={styles.page}>
      <Image source={IMAGES.home_bg_splashScreen} contentFit="fill" style={StyleSheet.absoluteFill} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.background } });
