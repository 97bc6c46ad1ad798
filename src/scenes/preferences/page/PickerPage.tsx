import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyOrErrorView } from '@/components/page/error/EmptyOrErrorView';
import { OnboardingBackground } from '@/components/page/OnboardingBackground';
import { PickerHeader } from '@/components/page/header/PickerHeader';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { PickerFooter } from './PickerFooter';
import { KINDS, type PreferenceKind } from '../preferenceKinds';
import type { Picker } from '../usePicker';

type PickerPageProps<Kind extends PreferenceKind> = Pick<
  ComponentProps<typeof PickerHeader>,
  'title' | 'subTitle' | 'hideSwitch' | 'backIcon' | 'skipButton' | 'skipNavigation'
> & {
  picker: Picker<Kind>;
  /** `hasFailed` means that the server's answer can't be read. */
  list: { hasFailed: boolean; reload: () => void };
  onSwitchAll?: () => void;
  onConfirm?: () => void;
  /** The text of the confirm button during the onboarding. */
  confirmText?: string;
  isBusy?: boolean;
  /** The options. */
  children: ReactNode;
  /** Replaces the usual button over the end of the list. */
  footer?: ReactNode;
};

export function PickerPage<Kind extends PreferenceKind>({
  picker: { kind, isSettings, offered, chosen, isAll, isLoading, isSaving, change },
  list,
  onSwitchAll = () => change({ type: 'allSwitched' }),
  onConfirm,
  confirmText = 'Proceed',
  isBusy = false,
  children,
  footer,
  ...header
}: PickerPageProps<Kind>) {
  const navigation = useAppNavigation();
  const isWaiting = isLoading && !offered.length;
  const isMissing = list.hasFailed || (!isLoading && !offered.length);
  return (
    <OnboardingBackground>
      <PickerHeader
        backIcon
        handleBackPress={navigation.goBack}
        isSelectAll={isAll}
        onChangeValue={onSwitchAll}
        {...header}
        hideSwitch={header.hideSwitch || isWaiting}
      />
      {!isWaiting && (
        <>
          <View style={[styles.options, isMissing && !footer && styles.aboveFooter]}>
            {isMissing ? (
              <EmptyOrErrorView
                isEmpty={!list.hasFailed}
                text="Nothing to choose from right now"
                errorKey={KINDS[kind].errorKey}
                reason="The list cannot be read"
                handleTryAgain={list.reload}
              />
            ) : (
              children
            )}
          </View>
          {footer ?? (
            <PickerFooter
              text={isSettings ? 'Done' : chosen.length ? confirmText : 'Skip'}
              icon={!isSettings}
              onPress={onConfirm}
            />
          )}
        </>
      )}
      {/* Leaves the back button free. */}
      {(isLoading || isSaving || isBusy) && <LoaderOverlay paddingTop />}
    </OnboardingBackground>
  );
}

const styles = StyleSheet.create({
  options: { flex: 1 },
  aboveFooter: { paddingBottom: moderateScale(90) },
});
