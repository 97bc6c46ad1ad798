import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PageContainer } from '@/components/page/PageContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { AppText } from '@/components/ui/text/AppText';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { RecommendationSettingRow } from './RecommendationSettingRow';

/** Lets the user choose how recommendations are ranked. At most one option is on. */
export function RecommendationSettingsScreen() {
  const sections = useContextStore((state) => state.recommendationsSettings.data);
  useEffect(() => void analyticsTracker.screenView('/Recommended Settings'), []);
  return (
    <PageContainer hideHeader removeScrollView>
      <ScreenHeader title="Recommendation Settings" />
      <ScrollView contentContainerStyle={styles.content} showsVerticalScrollIndicator={false}>
        {sections.map(({ section_title, icon, data }) => (
          <View key={section_title} style={styles.section}>
            <View style={styles.headingRow}>
              <Image source={icon} contentFit="contain" style={styles.icon} />
              <AppText text={section_title} heading="section" fontStyle="semiBold" style={styles.heading} />
            </View>
            {data.map((option) => (
              <RecommendationSettingRow
                key={option.type}
                item={option}
                handleSwitchSelection={(item) =>
                  actionDispatch('UPDATE_RE_SETTINGS', { item, section: section_title })
                }
              />
            ))}
          </View>
        ))}
      </ScrollView>
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: PAGE_MARGIN, paddingBottom: moderateScale(30) },
  section: {
    paddingVertical: moderateScale(18),
    borderBottomWidth: 1,
    borderBottomColor: color.line,
  },
  headingRow: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: moderateScale(20), height: moderateScale(20), marginRight: moderateScale(12) },
  heading: { color: color.white, fontSize: moderateScale(16), textTransform: 'capitalize' },
});
