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

/** The first picture. Everything that the app does at its start begins here, and ends with the tabs. */
export function SplashScreen() {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const [endSession] = useLogout();
  const isRouted = useRef(false);
  const hasStarted = useRef(false);

  useEffect(() => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    void runStartup(navigation, endSession).then(() => {
      isRouted.current = true;
    });
  }, [navigation, endSession]);

  // A page that a link opened has this picture below it, and nobody should be left with it on the way back.
  useFocusEffect(
    useCallback(() => {
      if (isRouted.current) navigation.reset({ index: 0, routes: [{ name: 'MainStack' }] });
      // Whatever page comes next stands by now, and not every page lifts the curtain itself.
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
