import { useEffect, useState, type ReactNode } from 'react';
import {
  createNavigationContainerRef,
  DarkTheme,
  NavigationContainer,
  StackActions,
  type ParamListBase,
} from '@react-navigation/native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { loadDeletionInfo } from '@/account/accountDeletion';
import { KXSSOProvider } from '@/account/KXSSOContext';
import { setExpiredSignInHandler } from '@/account/loginRequired';
import { copyUserToContextStore } from '@/account/userDetails';
import { loadOptions } from '@/account/preferences/optionLists';
import { refreshPlans } from '@/account/plans/userPlans';
import { useLogout } from '@/account/useLogout';
import { RootNavigator } from '@/app/RootNavigator';
import { useDefaultBackKey } from '@/app/useDefaultBackKey';
import { FlashMessageHost } from '@/components/ui/popup/FlashMessageHost';
import { restoreAppState } from '@/context-store/restoreAppState';
import { StoreProvider } from '@/context-store/StoreProvider';
import { StoreGate } from '@/store/StoreGate';
import { loadFonts } from '@/platform/loadFonts';
import { setPageKeyGetter } from '@/utils/lastPress';

void loadFonts();

const { page, json = '{}', ...textParams } = Object.fromEntries(new URLSearchParams(window.location.search));
const params = { ...textParams, ...JSON.parse(json) };
const initialState = { index: 1, routes: [{ name: 'MainStack' }, { name: page, params }] };

const navigation = createNavigationContainerRef<ParamListBase>();
setPageKeyGetter(() => navigation.getCurrentRoute()?.key);
window.openPage = (name) => navigation.dispatch(StackActions.push(name));

declare global {
  interface Window {
    /** Opens another page by name, even if no other page leads to it. */
    openPage?: (name: string) => void;
  }
}

/** Restores the user and their choices before it opens a page, as the app does at startup. */
function RestoreGate({ children }: { children: ReactNode }) {
  const [isReady, setIsReady] = useState(false);
  useEffect(() => {
    copyUserToContextStore();
    void loadOptions('languages');
    void loadOptions('onboardGenres');
    void restoreAppState().then(() => setIsReady(true));
  }, []);
  return isReady && children;
}

/** Ends expired sessions, as the app's startup code normally does. */
function ExpiredSessionHandler() {
  const [endSession] = useLogout();
  useEffect(() => setExpiredSignInHandler(() => void endSession()), [endSession]);
  return null;
}

/** Loads the data that the app usually already has when the user opens the page for deleting their account. */
function DeletionInfoLoader() {
  useEffect(() => {
    if (page !== 'DeleteAccount') return;
    void loadDeletionInfo();
    void refreshPlans();
  }, []);
  return null;
}

/**
 * The app with one page open over the tabs: "/?page=SSOSignIn&emailOrNumber=asha@example.in". Parameters other than
 * strings go in `json`: '/?page=TimeToKill&json={"selectedIndex":2}'.
 */
export function App() {
  useDefaultBackKey(navigation);
  return (
    <SafeAreaProvider>
      <NavigationContainer ref={navigation} theme={DarkTheme} initialState={initialState}>
        <StoreGate>
          <StoreProvider>
            <KXSSOProvider>
              <FlashMessageHost />
              <DeletionInfoLoader />
              <ExpiredSessionHandler />
              <RestoreGate>
                <RootNavigator />
              </RestoreGate>
            </KXSSOProvider>
          </StoreProvider>
        </StoreGate>
      </NavigationContainer>
    </SafeAreaProvider>
  );
}
