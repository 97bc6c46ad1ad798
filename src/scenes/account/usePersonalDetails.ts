import { useCallback, useEffect, useRef, useState } from 'react';
import { Animated, Easing, Keyboard } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { useKXSSO } from '@/account/KXSSOContext';
import { isFreePack } from '@/account/plans/isFreePack';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { useIsScreenReaderOn } from '@/platform/screenReader';
import { setWhatsAppConstent } from '@/store/actions/user';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { checkTextForAlphaNumeric, isEmailAddressValid, isOnlyNumber } from '@/utils/formValidators';
import { usePhoneHint } from './kit/phoneNumbers';
import { sendCodeToNumber } from './kit/sendCodeToNumber';
import { useAppExitReport } from './kit/useAppExitReport';
import { useSignInTask } from './kit/useSignInTask';

const PHONE_NUMBER_LENGTH = 10;

type Fields = { number: string; email: string; name: string };
const EMPTY: Fields = { number: '', email: '', name: '' };
const NO_ERRORS = { number: '', email: '' };

function errorsOf({ number, email }: Fields): typeof NO_ERRORS {
  return {
    number: !checkTextForAlphaNumeric(number)
      ? 'Please enter valid mobile no'
      : number.length < PHONE_NUMBER_LENGTH
        ? 'Mobile no must be 10 digits'
        : '',
    email: email && !isEmailAddressValid(email) ? 'Please enter valid email address' : '',
  };
}

export function usePersonalDetails() {
  const params = usePageParams<'PersonalDetails'>();
  const navigation = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const { run } = useSignInTask();
  const { plansData, source = 'PersonalDetails' } = params;
  const isFree = isFreePack(plansData);

  const [fields, setFields] = useState(EMPTY);
  const [errors, setErrors] = useState(NO_ERRORS);
  const [canProceed, setCanProceed] = useState(false);
  const [wantsAlerts, setWantsAlerts] = useState(true);
  const [hasChosenAlerts, setHasChosenAlerts] = useState(false);
  const countdown = useCountdownBar(isFree);

  // The box starts ticked, and leaving it ticked counts as consent. The purchase of another plan has its own box.
  useFocusEffect(useCallback(() => void store.dispatch(setWhatsAppConstent(wantsAlerts)), [wantsAlerts]));

  // The phone's number hint also covers the app, and must not count as leaving it.
  const [hasHintEnded, setHasHintEnded] = useState(false);
  useAppExitReport('user_exit_provide_personal_info_page', hasHintEnded);
  usePhoneHint(
    (number) => {
      changeTo({ ...fields, number });
      // The phone's own number needs no validation.
      if (!isFree) countdown.start(() => void proceed({ ...fields, number }));
    },
    () => setHasHintEnded(true),
  );

  // Users who return from the code page start over.
  useFocusEffect(
    useCallback(() => {
      setFields(EMPTY);
      setErrors(NO_ERRORS);
      setCanProceed(false);
    }, []),
  );

  function changeTo(next: Fields): void {
    setFields(next);
    const isNamed = isEmailAddressValid(next.email) && next.name.trim() !== '';
    setCanProceed(next.number.length === PHONE_NUMBER_LENGTH && (isNamed || !isFree));
  }

  /** Sends a code to the buyer's number, and opens the page that asks for it. */
  const proceed = (given: Fields) => {
    Keyboard.dismiss();
    return run(async () => {
      const { registered, isMergeable } = await sendCodeToNumber(given);
      if (!registered) analyticsTracker.trackAppsFlyerEvents('Sign_up_success', { eventAction: source });
      analyticsTracker.track('subscription_personal_info_provided', {
        eventAction: '',
        eventLabel: '',
        eventValue: '',
      });
      analyticsTracker.trackAppsFlyerEvents('subscription_personal_info_provided');
      navigation.whenInFront(() => {
        ssoActionDispatch('NAVIGATE_TO', 'Home');
        navigation.push('CreateAccount', {
          fullname: given.name,
          emailOrPhone: given.number,
          email: given.email,
          isMobile: true,
          source,
          isSubscriptionFlow: true,
          registered,
          plansData,
          paramsData: params,
          isMergeable,
          hasChosenAlerts,
        });
      });
    });
  };

  return {
    fields,
    errors,
    isFree,
    canProceed,
    wantsAlerts,
    filled: countdown.filled,
    stopCountdown: countdown.stop,
    typeNumber(number: string) {
      if (number !== '' && !isOnlyNumber(number)) return;
      const next = { ...fields, number };
      changeTo(next);
      if (!number) setErrors({ ...errors, number: '' });
      if (number.length < PHONE_NUMBER_LENGTH) countdown.stop();
      else if (!isFree) countdown.start(() => pressProceed(next));
    },
    typeEmail: (email: string) => changeTo({ ...fields, email: email.trim() }),
    typeName: (name: string) => changeTo({ ...fields, name }),
    toggleAlerts() {
      countdown.stop();
      setWantsAlerts(!wantsAlerts);
      setHasChosenAlerts(true);
    },
    pressProceed: () => pressProceed(fields),
  };

  function pressProceed(given: Fields): void {
    countdown.stop();
    const found = errorsOf(given);
    setErrors(found);
    if (found.number || found.email) setCanProceed(false);
    else void proceed({ ...given, name: given.name.trim() });
  }
}

const COUNTDOWN = 5000;

/**
 * Fills a bar and then continues automatically, but only once, and not if the user touches anything else. Screen reader
 * users continue by themselves, because they haven't heard what is below the number yet.
 */
function useCountdownBar(isFull: boolean) {
  const [filled] = useState(() => new Animated.Value(isFull ? 1 : 0));
  const isUsed = useRef(false);
  useFocusEffect(useCallback(() => () => filled.stopAnimation(), [filled]));
  const isScreenReaderOn = useIsScreenReaderOn();
  useEffect(() => {
    if (isScreenReaderOn) filled.setValue(1);
  }, [isScreenReaderOn, filled]);
  return {
    filled,
    stop: () => filled.setValue(1),
    start(onEnd: () => void) {
      if (isUsed.current || isScreenReaderOn) return filled.setValue(1);
      isUsed.current = true;
      filled.setValue(0);
      Animated.timing(filled, {
        toValue: 1,
        duration: COUNTDOWN,
        easing: Easing.linear,
        useNativeDriver: false,
      }).start(({ finished }) => finished && onEnd());
    },
  };
}
