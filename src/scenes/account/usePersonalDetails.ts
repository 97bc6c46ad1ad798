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
import { usePhoneNumberHint } from './shared/phoneNumbers';
import { sendCodeToNumber } from './shared/sendCodeToNumber';
import { useReportAppExit } from './shared/useReportAppExit';
import { useAccountTask } from './shared/useAccountTask';

const PHONE_NUMBER_LENGTH = 10;

type Fields = { number: string; email: string; name: string };
const EMPTY_FIELDS: Fields = { number: '', email: '', name: '' };
const NO_ERRORS = { number: '', email: '' };

function validateFields({ number, email }: Fields): typeof NO_ERRORS {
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
  const { runUnlessBusy } = useAccountTask();
  const { plansData, source = 'PersonalDetails' } = params;
  const isFree = isFreePack(plansData);

  const [fields, setFields] = useState(EMPTY_FIELDS);
  const [errors, setErrors] = useState(NO_ERRORS);
  const [canProceed, setCanProceed] = useState(false);
  const [wantsAlerts, setWantsAlerts] = useState(true);
  const [hasToggledAlerts, setHasToggledAlerts] = useState(false);
  const countdown = useCountdownBar(isFree);

  // A ticked checkbox means consent, even if the user hasn't touched it. Dispatch it on each focus, because this page
  // may also be open for another plan, with its own checkbox.
  useFocusEffect(useCallback(() => void store.dispatch(setWhatsAppConstent(wantsAlerts)), [wantsAlerts]));

  // While the phone offers its number, the app seems to be in the background. Don't report that as leaving the app.
  const [isNumberHintClosed, setIsNumberHintClosed] = useState(false);
  useReportAppExit('user_exit_provide_personal_info_page', { isEnabled: isNumberHintClosed });
  usePhoneNumberHint(
    (number) => {
      updateFields({ ...fields, number });
      // A number from the phone needs no validation.
      if (!isFree) countdown.start(() => void proceed({ ...fields, number }));
    },
    () => setIsNumberHintClosed(true),
  );

  // Clear the form when users return from the code page, so that they start over.
  useFocusEffect(
    useCallback(() => {
      setFields(EMPTY_FIELDS);
      setErrors(NO_ERRORS);
      setCanProceed(false);
    }, []),
  );

  function updateFields(newFields: Fields): void {
    setFields(newFields);
    const hasNameAndEmail = isEmailAddressValid(newFields.email) && newFields.name.trim() !== '';
    setCanProceed(newFields.number.length === PHONE_NUMBER_LENGTH && (hasNameAndEmail || !isFree));
  }

  /** Sends a code to the buyer's number, and opens the page that asks for it. */
  const proceed = (details: Fields) => {
    Keyboard.dismiss();
    return runUnlessBusy(async () => {
      const { registered, isMergeable } = await sendCodeToNumber(details);
      if (!registered) analyticsTracker.trackAppsFlyerEvents('Sign_up_success', { eventAction: source });
      analyticsTracker.track('subscription_personal_info_provided', {
        eventAction: '',
        eventLabel: '',
        eventValue: '',
      });
      analyticsTracker.trackAppsFlyerEvents('subscription_personal_info_provided');
      navigation.whenVisible(() => {
        ssoActionDispatch('NAVIGATE_TO', 'Home');
        navigation.push('CreateAccount', {
          fullname: details.name,
          emailOrPhone: details.number,
          email: details.email,
          isMobile: true,
          source,
          isSubscriptionFlow: true,
          registered,
          plansData,
          paramsData: params,
          isMergeable,
          hasToggledAlerts,
        });
      });
    });
  };

  function validateAndProceed(details: Fields): void {
    countdown.stop();
    const newErrors = validateFields(details);
    setErrors(newErrors);
    if (newErrors.number || newErrors.email) setCanProceed(false);
    else void proceed({ ...details, name: details.name.trim() });
  }

  return {
    fields,
    errors,
    isFree,
    canProceed,
    wantsAlerts,
    progress: countdown.progress,
    stopCountdown: countdown.stop,
    changeNumber(number: string) {
      if (number !== '' && !isOnlyNumber(number)) return;
      const newFields = { ...fields, number };
      updateFields(newFields);
      if (!number) setErrors({ ...errors, number: '' });
      if (number.length < PHONE_NUMBER_LENGTH) countdown.stop();
      else if (!isFree) countdown.start(() => validateAndProceed(newFields));
    },
    changeEmail: (email: string) => updateFields({ ...fields, email: email.trim() }),
    changeName: (name: string) => updateFields({ ...fields, name }),
    toggleAlerts() {
      countdown.stop();
      setWantsAlerts(!wantsAlerts);
      setHasToggledAlerts(true);
    },
    handleProceedPress: () => validateAndProceed(fields),
  };
}

const COUNTDOWN_DURATION = 5000;

/**
 * Slowly fills the "Proceed" button, and then runs `onEnd`. Calling `stop` or leaving the page cancels the countdown.
 * It only runs once: after that, `start` just fills the button. It never runs for screen reader users, who need time to
 * read the fields below the number.
 */
function useCountdownBar(startsFull: boolean) {
  const [progress] = useState(() => new Animated.Value(startsFull ? 1 : 0));
  const hasStarted = useRef(false);
  useFocusEffect(useCallback(() => () => progress.stopAnimation(), [progress]));
  const isScreenReaderOn = useIsScreenReaderOn();
  useEffect(() => {
    if (isScreenReaderOn) progress.setValue(1);
  }, [isScreenReaderOn, progress]);
  return {
    progress,
    // Setting a value also stops the animation, so `onEnd` doesn't run.
    stop: () => progress.setValue(1),
    start(onEnd: () => void) {
      if (hasStarted.current || isScreenReaderOn) return progress.setValue(1);
      hasStarted.current = true;
      progress.setValue(0);
      Animated.timing(progress, {
        toValue: 1,
        duration: COUNTDOWN_DURATION,
        easing: Easing.linear,
        useNativeDriver: false,
      }).start(({ finished }) => finished && onEnd());
    },
  };
}
