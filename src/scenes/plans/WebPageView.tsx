import { StyleSheet } from 'react-native';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { isWebUrl } from '@/platform/isWebUrl';
import { WebPage } from '@/platform/WebPage';
import { usePageParams } from '@/utils/appNavigation';

export function WebPageView() {
  const { url = '' } = usePageParams<'SubsWebView'>();
  return isWebUrl(url) ? <WebPage url={url} style={styles.page} /> : <EmptyMessage />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
