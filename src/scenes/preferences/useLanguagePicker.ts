import { useEffect, useState } from 'react';
import { useIsSignedIn } from '@/account/currentUser';
import { readDefaultLanguages } from '@/account/preferences/readDefaultLanguages';
import { getPreferredLanguages, getPreferredLanguagesByName } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { actionDispatch } from '@/context-store/contextStore';
import { launchScreen } from '@/platform/launchScreen';
import { saveOnDevice } from '@/store/saveOnDevice';
import type { LanguageOption } from '@/store/types';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { saveChoice } from './saveChoice';
import { reportChoiceOnSkip } from './preferenceEvents';
import { usePicker } from './usePicker';
import { useReportPickerVisit } from './useReportPickerVisit';

type EventAction = 'select' | 'select_all' | 'unselect_all' | 'skip';

const APPSFLYER_EVENTS: Partial<Record<EventAction, string>> = {
  select: 'onboarding_languages_select',
  skip: 'onboarding_languages_skipped',
};

function reportLanguages(isInSettings: boolean, eventAction: EventAction, languages: LanguageOption[]): void {
  const name = isInSettings ? 'settings_languages' : 'onboarding_languages';
  const eventLabel = getPreferredLanguages(languages);
  const event = { eventAction, eventLabel, eventValue: languages.length };
  analyticsTracker.track(name, event);
  analyticsTracker.setAnalyticsUserProperties({ preferredLanguages: eventLabel, preferredProviders: ' ' });
  if (!isInSettings) analyticsTracker.trackMoEngageEvents(name, event);
  const appsFlyerEvent = APPSFLYER_EVENTS[eventAction];
  if (appsFlyerEvent) analyticsTracker.trackAppsFlyerEvents(appsFlyerEvent);
}

export function useLanguagePicker() {
  const navigation = useAppNavigation();
  const { pageName: opener = '' } = usePageParams<'LanguageSelectionScreen'>();
  const picker = usePicker('languages');
  const { routeName, isInSettings, selected, isSelectAllOn, availableOptions, changeSelection, canPress } =
    picker;
  const [isSkipping, setIsSkipping] = useState(false);
  const isSignedIn = useIsSignedIn();
  const isFromHome = opener === 'HomeScreen';

  useEffect(() => {
    void saveOnDevice([['onboardingpagename', opener]]);
    analyticsTracker.track('onboarding_languages_source', {
      eventAction: isFromHome ? 'Home_Screen' : 'App_Open',
      eventLabel: getPreferredLanguages(selected) || 'English',
      eventValue: selected.length || 1,
    });
    launchScreen.hide();
    if (isFromHome) {
      void saveOnDevice([['isSkip', 'false']]);
      actionDispatch('CHANGE_ISSKIP', { data: false });
    }
    analyticsTracker.setAnalyticsUserProperties({
      preferredLanguages: getPreferredLanguagesByName(selected),
    });
    // eslint-disable-next-line react-hooks/exhaustive-deps -- runs once, with the initially selected languages
  }, []);
  useReportPickerVisit(isInSettings ? 'languages' : 'preferenceslanguages');

  const openDeck = () => navigation.navigate('OnBoardingScreen', { routeName: 'preferenceslanguages' });

  return {
    picker,
    isSkipping,
    shouldOfferSignIn: !isInSettings && !isFromHome && !isSignedIn,

    toggleAll() {
      changeSelection({ type: 'selectAllPressed' });
      // Selecting all languages is only reported when the user confirms it.
      if (isSelectAllOn) reportLanguages(isInSettings, 'unselect_all', []);
    },

    confirm: () =>
      picker.confirm({
        report: (languages) =>
          isSelectAllOn
            ? reportLanguages(isInSettings, 'select_all', availableOptions)
            : reportLanguages(isInSettings, 'select', languages),
        openNext: openDeck,
      }),

    async skip() {
      if (isSkipping) return;
      setIsSkipping(true);
      await reportChoiceOnSkip('languages', selected, routeName);
      setIsSkipping(false);
      // The user may have left the page during the request.
      if (!canPress.current) return;
      canPress.current = false;
      reportLanguages(isInSettings, 'skip', availableOptions);
      saveChoice('languages', selected.length ? selected : await readDefaultLanguages());
      openDeck();
    },

    signIn() {
      void saveOnDevice([['isLoginFromLanguageScreen', 'true']]);
      navigation.push('SignInOrRegister', { source: routeName });
      analyticsTracker.track('sso_signin_cta', { eventAction: routeName });
    },
  };
}
