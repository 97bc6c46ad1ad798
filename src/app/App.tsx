// These load at once: pages need their gestures ready, a link can come before the app has started, and a phone takes a
// moment to tell its connection and to read what the last run has left in the store.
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
import { askForPlansOfStart } from '@/account/plans/planCatalogue';
import { FlashMessageHost } from '@/components/ui/popup/FlashMessageHost';
import { LocalizationProvider } from '@/components/page/LocalizationProvider';
import { RestoredAppState } from '@/context-store/RestoredAppState';
import { StoreProvider } from '@/context-store/StoreProvider';
import { launchScreen } from '@/platform/launchScreen';
import { lockPortrait } from '@/platform/orientation';
import { firstWindowMetrics } from '@/platform/windowMetrics';
import { StoreGate } from '@/store/StoreGate';
import { loadFonts } from '@/platform/loadFonts';
import { color } from '@/theme/colors';
import { findPageInFrontWith } from '@/utils/lastPress';
import { RootNavigator } from './RootNavigator';
import { openWindow } from './start/linkQueue';
import { ForceUpgradeModal } from './upgrade/ForceUpgradeModal';
import { useVersionCheck } from './upgrade/useVersionCheck';
import { useBackKeyOfLastResort } from './useBackKeyOfLastResort';
import { useOldSignIns } from './useOldSignIns';

lockPortrait();
launchScreen.hold();
void loadFonts();

// Apart, so that a version check never redraws the pages.
const AppBody = memo(RootNavigator);

export function App() {
  // A phone can wake the app without showing it, and a campaign wakes thousands at once.
  useState(askForPlansOfStart);
  const { prompt, closePrompt } = useVersionCheck();
  const navigation = useNavigationContainerRef<ParamListBase>();
  useBackKeyOfLastResort(navigation);
  useOldSignIns(navigation);
  useEffect(() => findPageInFrontWith(() => navigation.getCurrentRoute()?.key), [navigation]);
  // Before the start, which is an effect of a page below.
  useLayoutEffect(openWindow, []);

  return (
    <SafeAreaProvider initialMetrics={firstWindowMetrics} style={styles.page}>
      <StoreGate>
        <NavigationContainer ref={navigation} theme={DarkTheme}>
          <LocalizationProvider>
            <StoreProvider>
              <RestoredAppState>
                <KXSSOProvider>
                  <FlashMessageHost />
                  {prompt && <ForceUpgradeModal {...prompt} onPressClose={closePrompt} />}
                  <AppBody />
                </KXSSOProvider>
              </RestoredAppState>
            </StoreProvider>
          </LocalizationProvider>
        </NavigationContainer>
      </StoreGate>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.ink } });
