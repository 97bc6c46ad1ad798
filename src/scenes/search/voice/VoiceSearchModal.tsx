import type { Animated } from 'react-native';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { Modal } from '@/platform/Modal';
import type { SpeechError } from '@/platform/speech';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useCloseOnIncomingLink } from '@/utils/incomingLink';
import { PulseRings } from './PulseRings';
import { VoiceLevelBars } from './VoiceLevelBars';

type VoiceSearchModalProps = {
  isOpen: boolean;
  isListening: boolean;
  /** The words recognised so far. */
  phrase: string;
  error?: SpeechError;
  levelHeights: Animated.Value[];
  startListening: () => void;
  closeModal: () => void;
};

type Prompt = { title: string; text: string; hint?: string };

const LISTENING_PROMPT: Prompt = { title: UI_TEXT.iAmListening, text: UI_TEXT.speakNow };

const ERROR_PROMPTS: Record<SpeechError, Prompt> = {
  silence: { title: UI_TEXT.noInputRecievedVoiceText, text: UI_TEXT.trySaying, hint: UI_TEXT.searchDesc },
  noMicrophoneAccess: {
    title: 'Microphone access is off',
    text: 'Strimzo can’t hear you',
    hint: 'Allow microphone access in your phone’s settings, or type what you’re looking for',
  },
  unsupportedLanguage: {
    title: 'English isn’t set up',
    text: 'Your phone can’t recognise spoken English yet',
    hint: 'Add English (US) in your phone’s voice input settings, or type what you’re looking for',
  },
  offline: {
    title: 'No connection',
    text: 'Voice search needs an internet connection',
    hint: 'Please check your network',
  },
  unavailable: {
    title: 'Voice search isn’t available',
    text: 'Speech recognition isn’t available on your phone right now',
    hint: 'You can type what you’re looking for',
  },
};

export function VoiceSearchModal({
  isOpen,
  isListening,
  phrase,
  error,
  levelHeights,
  startListening,
  closeModal,
}: VoiceSearchModalProps) {
  const { top, bottom } = useSafeAreaInsets();
  useCloseOnIncomingLink(isOpen ? closeModal : undefined);
  const { title, text, hint } = error ? ERROR_PROMPTS[error] : LISTENING_PROMPT;
  return (
    <Modal
      transparent
      statusBarTranslucent
      visible={isOpen}
      animationType="slide"
      onRequestClose={closeModal}
    >
      <View style={styles.panel}>
        <Image source={IMAGES.home_bg_splashScreen} contentFit="fill" style={StyleSheet.absoluteFill} />
        <View style={[styles.page, { paddingTop: top + moderateScale(28), paddingBottom: bottom }]}>
          <ActionIconButton
            buttonName="closeButton"
            source={IMAGES.onboard_closeIcon}
            onPress={closeModal}
            style={styles.closeButton}
            imageStyle={styles.closeIcon}
          />
          <View accessibilityLiveRegion="polite" style={styles.prompt}>
            {phrase ? (
              <AppText text={phrase} fontStyle="extraBold" style={styles.largeText} />
            ) : (
              <>
                <AppText text={title} style={styles.largeText} />
                <AppText text={text} style={styles.text} />
                {hint && <AppText text={hint} style={styles.hint} />}
              </>
            )}
          </View>
          <View style={styles.bars}>{isListening && <VoiceLevelBars levelHeights={levelHeights} />}</View>
          <View style={styles.footer}>
            {phrase ? (
              <View style={styles.roundButton}>
                <Image source={IMAGES.actTi} contentFit="contain" style={styles.buttonIcon} />
              </View>
            ) : (
              <>
                {!isListening && <PulseRings />}
                <Touchable accessibilityLabel="Speak" onPress={startListening} style={styles.roundButton}>
                  <Image source={IMAGES.micIconBig} contentFit="contain" style={styles.buttonIcon} />
                </Touchable>
              </>
            )}
          </View>
          <AppText text={phrase ? '' : UI_TEXT.TapTheMicrophone} style={styles.tapHint} />
        </View>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, overflow: 'hidden', backgroundColor: color.background },
  page: { flex: 1, paddingHorizontal: moderateScale(20) },
  closeButton: {
    alignSelf: 'flex-end',
    width: moderateScale(30),
    height: moderateScale(30),
    zIndex: 1,
  },
  closeIcon: { width: moderateScale(20), height: moderateScale(20) },
  prompt: { flex: 1, gap: moderateScale(8) },
  largeText: { color: color.white, fontSize: moderateScale(30) },
  text: { color: color.white, fontSize: moderateScale(20) },
  hint: { color: color.softText, fontSize: moderateScale(16) },
  bars: { height: 120, marginBottom: moderateScale(50) },
  footer: { alignItems: 'center', justifyContent: 'center', height: moderateScale(100) },
  roundButton: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(100),
    height: moderateScale(100),
    borderRadius: moderateScale(50),
    backgroundColor: color.activeText,
  },
  buttonIcon: { width: moderateScale(40), height: moderateScale(40) },
  tapHint: {
    height: moderateScale(24),
    marginTop: moderateScale(26),
    marginBottom: moderateScale(50),
    color: color.white,
    fontSize: moderateScale(16),
    textAlign: 'center',
  },
});
