import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyOrErrorView } from '@/components/page/error/EmptyOrErrorView';
import { OnboardingBackground } from '@/components/page/OnboardingBackground';
import { PickerHeader } from '@/components/page/header/PickerHeader';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { PickerFooter } from './PickerFooter';
import { PREFERENCE_KINDS, type PreferenceKind } from '../preferenceKinds';
import type { PickerState } from '../usePicker';

type PickerPageProps<Kind extends PreferenceKind> = Pick<
  ComponentProps<typeof PickerHeader>,
  'title' | 'subTitle' | 'hideSwitch' | 'backIcon' | 'skipButton' | 'skipNavigation'
> & {
  picker: PickerState<Kind>;
  list: { isUnreadable: boolean; reload: () => void };
  onToggleAll?: () => void;
  onConfirm?: () => void;
  /** The confirm button's text during onboarding, once an option is selected. */
  confirmText?: string;
  isBusy?: boolean;
  children: ReactNode;
  /** Replaces the default confirm button. */
  footer?: ReactNode;
};

export function PickerPage<Kind extends PreferenceKind>({
  picker: {
    kind,
    isInSettings,
    availableOptions,
    selected,
    isSelectAllOn,
    isLoading,
    isSaving,
    changeSelection,
  },
  list,
  onToggleAll = () => changeSelection({ type: 'selectAllPressed' }),
  onConfirm,
  confirmText = 'Proceed',
  isBusy = false,
  children,
  footer,
  ...header
}: PickerPageProps<Kind>) {
  const navigation = useAppNavigation();
  const isWaitingForOptions = isLoading && !availableOptions.length;
  const isEmptyOrUnreadable = list.isUnreadable || (!isLoading && !availableOptions.length);
  return (
    <OnboardingBackground>
      <PickerHeader
        backIcon
        handleBackPress={navigation.goBack}
        isSelectAll={isSelectAllOn}
        onChangeValue={onToggleAll}
        {...header}
        hideSwitch={header.hideSwitch || isWaitingForOptions}
      />
      {!isWaitingForOptions && (
        <>
          <View style={[styles.options, isEmptyOrUnreadable && !footer && styles.aboveFooter]}>
            {isEmptyOrUnreadable ? (
              <EmptyOrErrorView
                isEmpty={!list.isUnreadable}
                text="Nothing to choose from right now"
                errorKey={PREFERENCE_KINDS[kind].errorKey}
                reason="The list cannot be read"
                handleTryAgain={list.reload}
              />
            ) : (
              children
            )}
          </View>
          {footer ?? (
            <PickerFooter
              text={isInSettings ? 'Done' : selected.length ? confirmText : 'Skip'}
              icon={!isInSettings}
              onPress={onConfirm}
            />
          )}
        </>
      )}
      {/* `paddingTop` keeps the overlay from covering the back button. */}
      {(isLoading || isSaving || isBusy) && <LoaderOverlay paddingTop />}
    </OnboardingBackground>
  );
}

const styles = StyleSheet.create({
  options: { flex: 1 },
  aboveFooter: { paddingBottom: moderateScale(90) },
});
