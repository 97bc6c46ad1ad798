// These modules must load immediately, and named imports only load when they're first used. Pages need gestures, links
// may arrive before the app has started, and phones take a moment to report the connection and to restore the store.
import '@/platform/displaySize';
import '@/platform/gestures';
import '@/platform/network';
import '@/platform/screenReader';
import '@/store/store';
import './start/launchRouting';
import { memo, useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import {
  DarkTheme,
  NavigationContainer,
  useNavigationContainerRef,
  type ParamListBase,
} from '@react-navigation/native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { KXSSOProvider } from '@/account/KXSSOContext';
import { prefetchPlansOnSale } from '@/account/plans/plansOnSale';
import { FlashMessageHost } from '@/components/ui/popup/FlashMessageHost';
import { LocalizationProvider } from '@/components/page/LocalizationProvider';
import { AppStateRestorer } from '@/context-store/AppStateRestorer';
import { StoreProvider } from '@/context-store/StoreProvider';
import { launchScreen } from '@/platform/launchScreen';
import { lockPortrait } from '@/platform/orientation';
import { initialWindowMetrics } from '@/platform/windowMetrics';
import { StoreGate } from '@/store/StoreGate';
import { loadFonts } from '@/platform/loadFonts';
import { color } from '@/theme/colors';
import { setPageKeyGetter } from '@/utils/lastPress';
import { RootNavigator } from './RootNavigator';
import { queueLinksUntilStarted } from './start/linkQueue';
import { ForceUpgradeModal } from './update/ForceUpgradeModal';
import { useVersionCheck } from './update/useVersionCheck';
import { useDefaultBackKey } from './useDefaultBackKey';
import { useRemoveStaleSignInPages } from './useRemoveStaleSignInPages';

lockPortrait();
launchScreen.hold();
void loadFonts();

// Memoised, so that version checks never re-render the pages.
const AppBody = memo(RootNavigator);

export function App() {
  // Runs once, on the first render. Doing this on import would be too early: a push campaign may wake thousands of apps
  // in the background, and all of them would fetch the plans.
  useState(prefetchPlansOnSale);
  const { prompt, closePrompt } = useVersionCheck();
  const navigation = useNavigationContainerRef<ParamListBase>();
  useDefaultBackKey(navigation);
  useRemoveStaleSignInPages(navigation);
  useEffect(() => setPageKeyGetter(() => navigation.getCurrentRoute()?.key), [navigation]);
  // This must be a layout effect, so that it runs before the splash screen's effect, which starts the app.
  useLayoutEffect(queueLinksUntilStarted, []);

  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics} style={styles.app}>
      <StoreGate>
        <NavigationContainer ref={navigation} theme={DarkTheme}>
          <LocalizationProvider>
            <StoreProvider>
              <AppStateRestorer>
                <KXSSOProvider>
                  <FlashMessageHost />
                  {prompt && <ForceUpgradeModal {...prompt} onPressClose={closePrompt} />}
                  <AppBody />
                </KXSSOProvider>
              </AppStateRestorer>
            </StoreProvider>
          </LocalizationProvider>
        </NavigationContainer>
      </StoreGate>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({ app: { flex: 1, backgroundColor: color.black } });
