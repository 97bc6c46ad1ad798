import { useEffect } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { useContextStore } from '@/context-store/StoreProvider';
import { Html } from '@/platform/Html';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { usePageParams } from '@/utils/appNavigation';

/** Shows the "About us" content from the context store, which nothing in the app loads yet. */
export function SupportPageScreen() {
  const { titleName } = usePageParams<'supportPages'>();
  const content = useContextStore((state) => state.aboutUsContent?.data.content);
  useEffect(() => void analyticsTracker.screenView('/aboutus'), []);
  return (
    <PageContainer hideHeader removeScrollView>
      <ScreenHeader title={titleName} />
      <ScrollView contentContainerStyle={styles.content} showsVerticalScrollIndicator={false}>
        {!!content && (
          <Html html={content} style={styles.text} onPressLink={(url) => void openInAppBrowser(url)} />
        )}
      </ScrollView>
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: PAGE_MARGIN, paddingBottom: moderateScale(30) },
  text: { ...Typography.FONT_REGULAR, color: color.white, fontSize: 16, lineHeight: 26 },
});
