import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useKXSSO } from '@/account/KXSSOContext';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader, type ScreenHeaderProps } from '@/components/page/header/ScreenHeader';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { closeSignIn } from './closeSignIn';
import { FormScrollView } from './FormScrollView';

type AuthScreenLayoutProps = Pick<ScreenHeaderProps, 'textTransform' | 'onSkip'> & {
  headerTitle: string;
  /** By default, the close button calls `closeSignIn`. */
  onClose?: () => void;
  hideLogo?: boolean;
  children: ReactNode;
};

/** The layout of all sign-in pages. A loader covers the page while an account request is running. */
export function AuthScreenLayout({
  headerTitle,
  textTransform,
  onSkip,
  onClose,
  hideLogo = false,
  children,
}: AuthScreenLayoutProps) {
  const navigation = useAppNavigation();
  const { ssoStore } = useKXSSO();
  return (
    <PageContainer hideHeader removeScrollView>
      <ScreenHeader title={headerTitle} textTransform={textTransform} onSkip={onSkip}>
        <ActionIconButton
          buttonName="plain"
          accessibilityLabel="Close"
          source={IMAGES.closeIcon}
          onPress={onClose ?? (() => closeSignIn(navigation, ssoStore.navigateTo))}
          style={styles.closeButton}
          imageStyle={styles.closeImage}
        />
      </ScreenHeader>
      <FormScrollView
        contentContainerStyle={[styles.form, ssoStore.loading && styles.loading]}
        keyboardDismissMode="on-drag"
      >
        {!hideLogo && <AuthLogoHeader />}
        {children}
      </FormScrollView>
      {ssoStore.loading && <LoaderOverlay paddingTop />}
    </PageContainer>
  );
}

const AuthLogoHeader = () => (
  <View style={styles.logoHeader}>
    <Image source={IMAGES.logo} contentFit="contain" style={styles.logo} />
    <Image source={IMAGES.rectangleSplitter} contentFit="fill" style={styles.line} />
  </View>
);

const styles = StyleSheet.create({
  closeButton: { width: moderateScale(36), height: moderateScale(36) },
  closeImage: { width: moderateScale(36), height: moderateScale(36) },
  form: { flexGrow: 1, paddingHorizontal: moderateScale(40), paddingBottom: moderateScale(40) },
  loading: { opacity: 0.3 },
  logoHeader: { alignItems: 'center', marginTop: moderateScale(10) },
  logo: { width: moderateScale(150), height: moderateScale(27) },
  line: { width: '90%', height: 1, marginTop: moderateScale(20), marginBottom: moderateScale(18) },
});
