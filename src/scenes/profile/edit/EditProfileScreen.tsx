import { useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View, type TextInputProps } from 'react-native';
import { useSelector } from 'react-redux';
import { loadDeletionInfo } from '@/account/accountDeletion';
import { changeUserDetails, isGeneratedEmail } from '@/account/userDetails';
import { PageContainer } from '@/components/page/PageContainer';
import { UserPhoto } from '@/scenes/profile/UserPhoto';
import { AppButton } from '@/components/ui/button/AppButton';
import { MainButton, ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { AppTextInput } from '@/components/ui/text/AppTextInput';
import { IconButton } from '@/components/ui/button/IconButton';
import { useConfirmation } from '@/components/ui/popup/useConfirmation';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { platformName } from '@/platform/platformName';
import type { RootState } from '@/store/rootReducers';
import { getUserData } from '@/store/selectors';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { logIfBug } from '@/utils/caughtErrors';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { PhotoSourceSheet } from './PhotoSourceSheet';

export function EditProfileScreen() {
  const navigation = useAppNavigation();
  const { userName, userEmail, userNumber } = useContextStore((state) => state.userInfo);
  const shouldShowEmail = useSelector((state: RootState) => !isGeneratedEmail(getUserData(state).emailId));
  const [name, setName] = useState(userName ?? '');
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  const saveName = () => changeUserDetails({ userName: name.trim() });
  const { isLoadingDeletionInfo, askToDeleteAccount } = useAccountDeletion(saveName);

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <PageContainer title="Edit Profile" containerStyle={styles.content}>
        <View style={styles.photo}>
          <UserPhoto size={moderateScale(152)} />
          <Touchable
            accessibilityLabel="Change photo"
            hitSlop={10}
            onPress={() => setIsSheetOpen(true)}
            style={styles.changePhotoButton}
          >
            <Image source={IMAGES.cam_icon} contentFit="contain" style={styles.cameraIcon} />
          </Touchable>
        </View>
        <AppText text={UI_TEXT.mobileNoUpperCaseText} fontStyle="medium" style={styles.label} />
        <AppText text={userNumber || '-'} fontStyle="medium" style={styles.phoneNumber} />
        <NameField value={name} onChangeText={setName} />
        {shouldShowEmail && <Field placeholder="Email Id/Mobile" value={userEmail ?? ''} readOnly />}
        <MainButton
          text="Update Details"
          onPress={() => {
            saveName();
            navigation.goBack();
          }}
          style={styles.button}
        />
        {platformName() === 'ios' && (
          <AppButton
            text="Delete Account"
            onClick={askToDeleteAccount}
            buttonStyle={[styles.button, styles.deleteButton]}
            textStyle={styles.deleteButtonText}
          />
        )}
      </PageContainer>
      <PhotoSourceSheet isOpen={isSheetOpen} onClose={() => setIsSheetOpen(false)} />
      {isLoadingDeletionInfo && <LoaderOverlay />}
    </KeyboardAvoidingView>
  );
}

function useAccountDeletion(saveName: () => void) {
  const navigation = useAppNavigation();
  const [isLoadingDeletionInfo, setIsLoadingDeletionInfo] = useState(false);
  const confirm = useConfirmation();
  const openDeletionPage = async () => {
    saveName();
    setIsLoadingDeletionInfo(true);
    try {
      await loadDeletionInfo();
      navigation.whenVisible(() => navigation.navigate('DeleteAccount'));
    } catch (error) {
      logIfBug(error);
      navigation.whenVisible(() => showErrorMessage(SOMETHING_WENT_WRONG));
    }
    setIsLoadingDeletionInfo(false);
  };
  const askToDeleteAccount = () =>
    confirm(
      {
        title: 'Alert',
        message: 'This will permanently delete your account, click continue to proceed',
        cancelLabel: 'Close',
        confirmLabel: 'Continue',
      },
      openDeletionPage,
    );
  return { isLoadingDeletionInfo, askToDeleteAccount };
}

type FieldProps = Pick<TextInputProps, 'placeholder' | 'onChangeText' | 'readOnly' | 'autoFocus'> & {
  value: string;
  children?: React.ReactNode;
};

const Field = ({ children, ...input }: FieldProps) => (
  <View style={styles.field}>
    <AppTextInput
      accessibilityLabel={input.placeholder}
      placeholderTextColor={color.placeholderText}
      underlineColorAndroid="transparent"
      autoCorrect={false}
      {...input}
      style={styles.input}
    />
    {children}
  </View>
);

/** Read-only until the user taps the pencil. If they have no name, it's editable from the start. */
function NameField({ value, ...field }: FieldProps) {
  const [isEditable, setIsEditable] = useState(value === '');
  return (
    <Field
      // `autoFocus` only works on mount, so a new key remounts the field and brings up the keyboard.
      key={isEditable ? 'editable' : 'readOnly'}
      autoFocus={isEditable && value !== ''}
      placeholder="Name"
      value={value}
      readOnly={!isEditable}
      {...field}
    >
      <IconButton
        accessibilityLabel={isEditable ? 'Finish editing name' : 'Change name'}
        source={isEditable ? IMAGES.tick_icon : IMAGES.pencil_icon}
        onPress={() => setIsEditable(!isEditable)}
        style={styles.editNameButton}
      />
    </Field>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.background },
  content: { paddingHorizontal: PAGE_MARGIN, paddingTop: moderateScale(10) },
  photo: { alignSelf: 'center', marginBottom: moderateScale(28) },
  changePhotoButton: { position: 'absolute', right: moderateScale(8), bottom: moderateScale(8) },
  cameraIcon: { width: moderateScale(30), height: moderateScale(30) },
  label: { color: color.captionText, opacity: 0.8, fontSize: moderateScale(12) },
  phoneNumber: {
    marginTop: moderateScale(4),
    marginBottom: moderateScale(18),
    color: color.white,
    fontSize: moderateScale(16),
  },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(47),
    marginBottom: moderateScale(15),
    borderWidth: 1,
    borderRadius: moderateScale(6),
    borderColor: color.fieldBorder,
    backgroundColor: color.field,
  },
  input: {
    ...Typography.FONT_REGULAR,
    flex: 1,
    minWidth: 0,
    height: '100%',
    paddingHorizontal: moderateScale(12),
    color: color.white,
    fontSize: moderateScale(14),
    outlineWidth: 0,
  },
  editNameButton: { width: moderateScale(40), height: '100%', backgroundColor: 'transparent' },
  button: {
    ...ROUNDED_ENDS,
    alignSelf: 'center',
    width: moderateScale(295),
    height: moderateScale(50),
    marginTop: moderateScale(15),
  },
  deleteButton: { borderWidth: 1, borderColor: color.accent, backgroundColor: color.background },
  deleteButtonText: { color: color.accent },
});
