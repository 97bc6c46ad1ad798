import { trackErrorEvent } from '@/analytics/analyticsParams';
import { ErrorView } from '@/components/page/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { TopBlock } from './face/TopBlock';
import { loadTitleDetail } from './loadTitleDetail';
import { usePageState, useTitlePage } from './TitlePageContext';

export function TitleDetailBody() {
  const page = useTitlePage();
  const name = usePageState(({ titleData }) => titleData.name);
  const isDataLoaded = usePageState((state) => state.isDataLoaded);
  const hasError = usePageState((state) => state.hasError);

  const retryTitleDetail = () => {
    void loadTitleDetail(page);
    void trackErrorEvent('movieorshowdetailerror', 'Oops ! Something went wrong', page.now().errorMessage);
  };

  return (
    <PageContainer translucent title={name} isDataLoaded={isDataLoaded || !!name}>
      {hasError ? <ErrorView handleTryAgain={retryTitleDetail} /> : <TopBlock />}
    </PageContainer>
  );
}
