import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { useShare } from '@/components/title/options/useShare';
import { TitleActionRow } from '@/components/title/TitleActionRow';
import { usePageState, useTitlePage } from '../TitlePageContext';
import { pressDislike, pressLike, pressShare } from '../titleReactions';

export function TitleActions() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  useRegisterPageTitles(title);
  const isDataLoaded = usePageState((state) => state.loadStatus !== 'loading');
  const share = useShare(isDataLoaded || !!title.permalink, () => pressShare(page));
  const { sourceWidget = '' } = page.params();
  return (
    <TitleActionRow
      data={title}
      section={sourceWidget}
      sourceWidget={sourceWidget}
      onPressLike={() => pressLike(page)}
      onPressDisLike={() => pressDislike(page)}
      onPressShare={share}
    />
  );
}
