import { StyleSheet, View } from 'react-native';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { AnnouncedText } from '@/components/ui/text/AnnouncedText';
import { MainButton } from '@/components/ui/button/MainButton';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { FormScrollView } from '../shared/FormScrollView';
import { CodeDigitInput } from './CodeDigitInput';
import { useTvCodeForm } from './useTvCodeForm';

/** Signs the user in to the app on their TV, with the code that the TV shows. */
export function TvLoginScreen() {
  const form = useTvCodeForm();
  return (
    <PageContainer hideHeader removeScrollView>
      <ScreenHeader title="Activate TV" />
      <FormScrollView contentContainerStyle={styles.content}>
        <AppText text="Enter the code shown on your TV" fontStyle="bold" style={styles.heading} />
        <View style={styles.boxes}>
          {form.code.map((character, index) => (
            <CodeDigitInput
              key={index}
              ref={(input) => form.setInput(index, input)}
              accessibilityLabel={`Character ${index + 1}`}
              autoFocus={index === 0}
              autoComplete="off"
              keyboardType="numeric"
              value={character}
              onChangeText={(text) => form.handleCharacterChange(index, text)}
              onSubmitEditing={form.isComplete ? form.activate : undefined}
              onKeyPress={({ nativeEvent }) => form.handleKeyPress(index, nativeEvent.key)}
              containerStyle={{ borderColor: form.isInvalid ? INVALID_COLOR : BORDER_COLOR }}
            />
          ))}
        </View>
        <View style={styles.error}>
          {form.isInvalid && <InvalidCodeMessage onPressTryAgain={form.clearCode} />}
        </View>
        <MainButton
          text="Activate TV"
          isEnabled={form.isComplete}
          onPress={form.activate}
          style={styles.button}
        />
      </FormScrollView>
      {form.isBusy && <LoaderOverlay paddingTop />}
    </PageContainer>
  );
}

const InvalidCodeMessage = ({ onPressTryAgain }: { onPressTryAgain: () => void }) => (
  <>
    <View style={styles.invalid}>
      <Image source={IMAGES.cancelIconBanner} contentFit="contain" style={styles.invalidIcon} />
      <AnnouncedText text="Invalid Code" style={styles.invalidText} />
    </View>
    <Touchable hitSlop={12} onPress={onPressTryAgain}>
      <AppText text="Try Again" style={styles.tryAgain} />
    </Touchable>
  </>
);

const BORDER_COLOR = '#7954A7';
const INVALID_COLOR = color.highlight;

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingVertical: moderateScale(40) },
  heading: {
    paddingHorizontal: PAGE_MARGIN,
    color: color.white,
    fontSize: moderateScale(20),
    textAlign: 'center',
  },
  boxes: { flexDirection: 'row', justifyContent: 'center', marginTop: moderateScale(30) },
  error: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: moderateScale(290),
    height: moderateScale(20),
    marginTop: 15,
  },
  invalid: { flexDirection: 'row', alignItems: 'center' },
  invalidIcon: { width: 25, height: 25, marginRight: moderateScale(6) },
  invalidText: { color: INVALID_COLOR, fontSize: moderateScale(14) },
  tryAgain: { color: color.accent, fontSize: moderateScale(14), textDecorationLine: 'underline' },
  button: { width: moderateScale(290), marginTop: moderateScale(60) },
});
