import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useKXSSO } from '@/account/KXSSOContext';
import { MainButton } from '@/components/ui/button/MainButton';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { FormScrollView } from '../shared/FormScrollView';

type DeletionScreenLayoutProps = { canContinue: boolean; onContinue: () => void; children: ReactNode };

export function DeletionScreenLayout({ canContinue, onContinue, children }: DeletionScreenLayoutProps) {
  const { goBack } = useAppNavigation();
  const { ssoStore } = useKXSSO();
  return (
    <PageContainer hideHeader removeScrollView>
      <ScreenHeader title="Delete Account" />
      <FormScrollView
        contentContainerStyle={styles.content}
        footer={
          <View style={styles.buttons}>
            <MainButton text="Cancel" onPress={goBack} style={styles.button} />
            <MainButton text="Continue" isEnabled={canContinue} onPress={onContinue} style={styles.button} />
          </View>
        }
      >
        {children}
      </FormScrollView>
      {ssoStore.loading && <LoaderOverlay paddingTop />}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: PAGE_MARGIN, paddingBottom: moderateScale(20) },
  buttons: {
    flexDirection: 'row',
    gap: moderateScale(15),
    paddingHorizontal: PAGE_MARGIN,
    paddingVertical: moderateScale(15),
  },
  button: { flex: 1 },
});
