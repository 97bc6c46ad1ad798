import { memo, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { AppText } from '@/components/ui/text/AppText';
import { SelectableChip } from '@/components/ui/button/SelectableChip';
import type { LanguageOption } from '@/store/types';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { PickerGrid, type OptionTileProps } from './page/PickerGrid';
import { PickerPage } from './page/PickerPage';
import { useLanguagePicker } from './useLanguagePicker';
import { useLanguagePreselection } from './useLanguagePreselection';

export function LanguagePickerScreen() {
  const { picker, isSkipping, shouldOfferSignIn, toggleAll, confirm, skip, signIn } = useLanguagePicker();
  const { isUnreadable, reload } = useLanguagePreselection(picker);
  const { isInSettings, selected, changeSelection } = picker;
  const toggleOption = useCallback(
    (option: LanguageOption) => void changeSelection({ type: 'optionPressed', option }),
    [changeSelection],
  );

  return (
    <PickerPage
      picker={picker}
      list={{ isUnreadable, reload }}
      isBusy={isSkipping}
      title="Mind Your Language"
      subTitle="And tell us your preferences"
      backIcon={isInSettings}
      skipButton={!isInSettings}
      skipNavigation={skip}
      onToggleAll={toggleAll}
      footer={
        <View style={styles.footer}>
          {selected.length > 0 && (
            <AppButton
              text={isInSettings ? 'Done' : 'Let’s Go'}
              onClick={confirm}
              textStyle={styles.buttonText}
              buttonStyle={styles.button}
            />
          )}
          {shouldOfferSignIn && <SignInLink onPress={signIn} />}
        </View>
      }
    >
      <PickerGrid
        picker={picker}
        Tile={LanguageTile}
        onPress={toggleOption}
        bottomSpace={moderateScale(20)}
      />
    </PickerPage>
  );
}

const SignInLink = ({ onPress }: { onPress: () => void }) => (
  <AppText text="Already have an account?" style={styles.question}>
    <AppText text=" Sign In" style={styles.link} textProps={{ accessibilityRole: 'link', onPress }} />
  </AppText>
);

const LanguageTile = memo(function LanguageTile({
  option,
  isSelected,
  onPress,
}: OptionTileProps<LanguageOption>) {
  return (
    <SelectableChip
      title={option.language ?? ''}
      circleIconText={option.icon ?? undefined}
      cardCircleView={styles.letter}
      enabled={isSelected}
      onPress={() => onPress(option)}
      buttonStyle={styles.chip}
    />
  );
});

const styles = StyleSheet.create({
  // `maxWidth` keeps a gap between the columns on the narrowest phones.
  chip: { width: moderateScale(166), maxWidth: '96%', height: moderateScale(44) },
  letter: { marginHorizontal: moderateScale(12) },
  footer: { alignItems: 'center', paddingVertical: moderateScale(16), gap: moderateScale(16) },
  button: { width: moderateScale(236), borderRadius: moderateScale(28), backgroundColor: color.activeText },
  buttonText: { color: color.black, fontSize: moderateScale(18) },
  question: { color: color.white, fontSize: moderateScale(14) },
  link: { color: color.activeText },
});
