import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { useShareWhenReady } from '@/components/title/options/useShareWhenReady';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { usePageState, useTitlePage } from '../TitlePageContext';
import { handleDislikeClick, handleLikeClick, handleShareClick } from '../titleActions';

export function TitleActions() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  useRegisterPageTitles(title);
  const isLoading = usePageState((state) => state.loadStatus === 'loading');
  const canShare = !isLoading || !!title.permalink;
  const share = useShareWhenReady(canShare, () => handleShareClick(page));
  const { sourceWidget = '' } = page.params();
  return (
    <TitleActionRow
      data={title}
      section={sourceWidget}
      sourceWidget={sourceWidget}
      onPressLike={() => handleLikeClick(page)}
      onPressDisLike={() => handleDislikeClick(page)}
      onPressShare={share}
    />
  );
}
