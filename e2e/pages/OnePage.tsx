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
import { endExpiredSignInsWith } from '@/account/loginRequired';
import { showStoredUser } from '@/account/ownDetails';
import { loadOptions } from '@/account/preferences/optionLists';
import { refreshPlans } from '@/account/plans/ownPlans';
import { useLogout } from '@/account/useLogout';
import { RootNavigator } from '@/app/RootNavigator';
import { useBackKeyOfLastResort } from '@/app/useBackKeyOfLastResort';
import { FlashMessageHost } from '@/components/ui/popup/FlashMessageHost';
import { restoreAppState } from '@/context-store/restoreAppState';
import { StoreProvider } from '@/context-store/StoreProvider';
import { StoreGate } from '@/store/StoreGate';
import { loadFonts } from '@/platform/loadFonts';
import { findPageInFrontWith } from '@/utils/lastPress';

void loadFonts();

const { page, json = '{}', ...texts } = Object.fromEntries(new URLSearchParams(window.location.search));
const params = { ...texts, ...JSON.parse(json) };
const opened = { index: 1, routes: [{ name: 'MainStack' }, { name: page, params }] };

const navigation = createNavigationContainerRef<ParamListBase>();
findPageInFrontWith(() => navigation.getCurrentRoute()?.key);
window.openPage = (name) => navigation.dispatch(StackActions.push(name));

declare global {
  interface Window {
    /** Opens a further page by name, for those that no other page leads to. */
    openPage?: (name: string) => void;
  }
}

/** No page opens before the app's start has shown who uses it and what they have chosen. */
function AfterStart({ children }: { children: ReactNode }) {
  const [hasStarted, setHasStarted] = useState(false);
  useEffect(() => {
    showStoredUser();
    void loadOptions('languages');
    void loadOptions('onboardGenres');
    void restoreAppState().then(() => setHasStarted(true));
  }, []);
  return hasStarted && children;
}

/** The way in which the app's start lets an expired sign-in end. */
function ExpiredSignIns() {
  const [endSession] = useLogout();
  useEffect(() => endExpiredSignInsWith(() => void endSession()), [endSession]);
  return null;
}

/** What has been loaded by the time that somebody opens the pages of account deletion. */
function DeletionInfo() {
  useEffect(() => {
    if (page !== 'DeleteAccount') return;
    void loadDeletionInfo();
    void refreshPlans();
  }, []);
  return null;
}

/**
 * The app with one page open over the tabs: "/?page=EnterNoPage&routeName=EnterNoPage". What is no text stands in
 * `json`: '/?page=TimeToKill&json={"selectedIndex":2}'.
 */
export function App() {
  useBackKeyOfLastResort(navigation);
  return (
    <SafeAreaProvider>
      <NavigationContainer ref={navigation} theme={DarkTheme} initialState={opened}>
        <StoreGate>
          <StoreProvider>
            <KXSSOProvider>
              <FlashMessageHost />
              <DeletionInfo />
              <ExpiredSignIns />
              <AfterStart>
                <RootNavigator />
              </AfterStart>
            </KXSSOProvider>
          </StoreProvider>
        </StoreGate>
      </NavigationContainer>
    </SafeAreaProvider>
  );
}
