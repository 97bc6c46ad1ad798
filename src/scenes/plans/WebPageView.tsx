import { StyleSheet } from 'react-native';
import { WebPage } from '@/platform/WebPage';
import { usePageParams } from '@/utils/appNavigation';

/** A web page under the header of the app. */
export function WebPageView() {
  const { url = '' } = usePageParams<'SubsWebView'>();
  return <WebPage url={url} style={styles.page} />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
