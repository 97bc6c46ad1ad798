import { useCallback, useEffect, useRef, useState } from 'react';
import { Animated, Easing, Keyboard } from 'react-native';
import { useFocusEffect } from '@react-navigation/native';
import { useKXSSO } from '@/account/KXSSOContext';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { onAppStateChange } from '@/platform/appState';
import { setWhatsAppConstent } from '@/store/actions/user';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { checkTextForAlphaNumeric, isEmailAddressValid, isOnlyNumber } from '@/utils/formValidators';
import { ssoNumber, usePhoneHint } from './kit/phoneNumbers';
import { agreed } from './kit/refusal';
import { useSignOnRun } from './kit/useSignOnRun';

const { REFERRER, OTP_FOR } = authStorage;
const FULL_NUMBER = 10;

type Fields = { number: string; email: string; name: string };
const EMPTY: Fields = { number: '', email: '', name: '' };
const NO_ERRORS = { number: '', email: '' };

function errorsOf({ number, email }: Fields): typeof NO_ERRORS {
  return {
    number: !checkTextForAlphaNumeric(number)
      ? 'Please enter valid mobile no'
      : number.length < FULL_NUMBER
        ? 'Mobile no must be 10 digits'
        : '',
    email: email.trim() && !isEmailAddressValid(email) ? 'Please enter valid email address' : '',
  };
}

export function usePersonalDetails() {
  const params = usePageParams<'PersonalDetails'>();
  const navigation = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const { run, isInFront } = useSignOnRun();
  const { plansData, source = 'PersonalDetails' } = params;
  const isFree = !!plansData?.free_plan;

  const [fields, setFields] = useState(EMPTY);
  const [errors, setErrors] = useState(NO_ERRORS);
  const [canProceed, setCanProceed] = useState(false);
  const [wantsAlerts, setWantsAlerts] = useState(true);
  const countdown = useCountdownBar(isFree);

  // The box starts ticked, and whoever leaves it alone has agreed.
  useEffect(() => void store.dispatch(setWhatsAppConstent(true)), []);

  const hasHintEnded = useExitEvent();
  usePhoneHint((number) => {
    changeTo({ ...fields, number });
    // The phone's own number needs no second look.
    if (!isFree) countdown.start(() => void proceed({ ...fields, number }));
  }, hasHintEnded);

  // Whoever comes back from the code starts again.
  useFocusEffect(
    useCallback(() => {
      setFields(EMPTY);
      setErrors(NO_ERRORS);
      setCanProceed(false);
    }, []),
  );

  function changeTo(next: Fields): void {
    setFields(next);
    const isNamed = isEmailAddressValid(next.email) && next.name !== '';
    setCanProceed(next.number.length === FULL_NUMBER && (isNamed || !isFree));
  }

  const bodyFor = ({ number, email, name }: Fields, otpFor: string) => ({
    otpFor,
    referrer: REFERRER,
    cellNumber: ssoNumber(number),
    email,
    fullname: name,
  });

  /** Asks whose number it is, and has a code sent there. Somebody new gets theirs with the first answer. */
  const proceed = (given: Fields) => {
    Keyboard.dismiss();
    return run(async () => {
      const check = agreed(await ssoApi.mobileRegister(bodyFor(given, OTP_FOR.SIGNUP)));
      const { registered, isMergeable } = check.data.data ?? {};
      if (registered === false) {
        analyticsTracker.trackAppsFlyerEvents('Sign_up_success', { eventAction: source });
        return openCodePage(given, false, isMergeable);
      }
      analyticsTracker.trackAppsFlyerEvents('logged_in');
      const code = agreed(await ssoApi.mobileGenerateOtp(bodyFor(given, OTP_FOR.LOGIN)));
      openCodePage(given, true, code.data.isMergeable);
    });
  };

  function openCodePage({ number, email, name }: Fields, registered: boolean, isMergeable?: boolean): void {
    analyticsTracker.track('subscription_personal_info_provided', {
      eventAction: '',
      eventLabel: '',
      eventValue: '',
    });
    analyticsTracker.trackAppsFlyerEvents('subscription_personal_info_provided');
    if (!isInFront()) return;
    ssoActionDispatch('NAVIGATE_TO', 'Home');
    navigation.navigate('CreateAccount', {
      fullname: name,
      emailOrPhone: number,
      email,
      isMobile: true,
      source,
      isSubscriptionFlow: true,
      registered,
      plansData,
      paramsData: params,
      isMergeable,
    });
  }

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
      if (number.length < FULL_NUMBER) countdown.stop();
      else if (!isFree) countdown.start(() => pressProceed(next));
    },
    typeEmail: (email: string) => changeTo({ ...fields, email }),
    typeName: (name: string) => changeTo({ ...fields, name }),
    toggleAlerts() {
      countdown.stop();
      setWantsAlerts(!wantsAlerts);
      store.dispatch(setWhatsAppConstent(!wantsAlerts));
    },
    pressProceed: () => pressProceed(fields),
  };

  function pressProceed(given: Fields): void {
    countdown.stop();
    const found = errorsOf(given);
    setErrors(found);
    if (found.number || found.email) setCanProceed(false);
    else void proceed(given);
  }
}

const COUNTDOWN = 5000;

/** Fills a bar and then goes on by itself, once: whoever touches anything else decides for themselves. */
function useCountdownBar(isFull: boolean) {
  const [filled] = useState(() => new Animated.Value(isFull ? 1 : 0));
  const isUsed = useRef(false);
  useFocusEffect(useCallback(() => () => filled.stopAnimation(), [filled]));
  return {
    filled,
    stop: () => filled.setValue(1),
    start(onEnd: () => void) {
      if (isUsed.current) return filled.setValue(1);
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

/** Counts once that somebody leaves the app here. The question for the phone's number covers the app as well. */
function useExitEvent(): () => void {
  const isCounting = useRef(false);
  useFocusEffect(
    useCallback(
      () =>
        onAppStateChange((state) => {
          if (state !== 'background' || !isCounting.current) return;
          isCounting.current = false;
          analyticsTracker.track('user_exit_provide_personal_info_page', { eventAction: 'exit' });
        }),
      [],
    ),
  );
  return useCallback(() => {
    isCounting.current = true;
  }, []);
}
