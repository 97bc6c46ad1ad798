import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsSignedIn } from '@/account/currentUser';
import { appConfig } from '@/api/appConfig';
import { FeedbackCard } from '@/components/feedback/FeedbackCard';
import { PageContainer, type PageContainerHandle } from '@/components/page/PageContainer';
import { AppButton } from '@/components/ui/button/AppButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { AppText } from '@/components/ui/text/AppText';
import { BlurModal } from '@/components/ui/popup/BlurModal';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { useContextStore } from '@/context-store/StoreProvider';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { AccountMenu } from './AccountMenu';
import { GuestAccountBanner } from './GuestAccountBanner';
import { ProfileCard } from './ProfileCard';
import { SettingsMenu } from './SettingsMenu';
import { SupportMenu } from './SupportMenu';
import { useSettingsSetup } from './useSettingsSetup';
import { useSignOut } from './useSignOut';

/** "Me": the user's account, settings and help. */
export function SettingsScreen() {
  const page = useRef<PageContainerHandle>(null);
  const isSignedIn = useIsSignedIn();
  const isGuestAccount = useContextStore((state) => state.userInfo.isUserDummy);
  const hasAccount = isSignedIn || !!isGuestAccount;
  const [isFeedbackOpen, setIsFeedbackOpen] = useState(false);

  const { isSigningOut, signOutUser, confirmLogout } = useSignOut();
  useSettingsSetup(signOutUser);

  function handleLogoutPress(): void {
    page.current?.scrollToTop();
    confirmLogout();
  }

  return (
    <>
      <PageContainer ref={page} title="Me" translucent textTransform="none">
        <View style={styles.content}>
          {isGuestAccount && <GuestAccountBanner />}
          {isSignedIn && !isGuestAccount && <ProfileCard />}
          <AccountMenu hasAccount={hasAccount} />
          <SettingsMenu />
          <SupportMenu onShareFeedback={() => setIsFeedbackOpen(true)} />
          {hasAccount && (
            <AppButton
              text={UI_TEXT.logout}
              onClick={handleLogoutPress}
              buttonStyle={styles.logoutButton}
              textStyle={styles.logoutText}
            />
          )}
          <AppText text={`${UI_TEXT.appVersion} ${appConfig.build.version}`} style={styles.version} />
        </View>
      </PageContainer>
      {isSigningOut && <LoaderOverlay />}
      <BlurModal
        variant="bare"
        isBlur
        modalVisible={isFeedbackOpen}
        handleCloseAction={() => setIsFeedbackOpen(false)}
      >
        <FeedbackCard hideModal={() => setIsFeedbackOpen(false)} />
      </BlurModal>
    </>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: PAGE_MARGIN },
  logoutButton: {
    ...ROUNDED_ENDS,
    alignSelf: 'center',
    width: moderateScale(345),
    maxWidth: '100%',
    height: moderateScale(47),
    marginTop: moderateScale(28),
    backgroundColor: color.subtleBackground,
  },
  logoutText: { color: color.white, fontSize: moderateScale(16) },
  version: {
    marginTop: moderateScale(24),
    color: color.mutedText,
    fontSize: moderateScale(12),
    textAlign: 'center',
  },
});
