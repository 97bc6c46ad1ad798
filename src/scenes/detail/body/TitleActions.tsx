import { TitleActionRow } from '@/components/title/TitleActionRow';
import { usePageState, useTitlePage } from '../TitlePageContext';
import { pressDislike, pressLike, pressShare } from '../titleReactions';

export function TitleActions() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const { sourceWidget = '' } = page.params();
  return (
    <TitleActionRow
      data={title}
      section={sourceWidget}
      sourceWidget={sourceWidget}
      onPressLike={() => pressLike(page)}
      onPressDisLike={() => pressDislike(page)}
      onPressShare={() => pressShare(page)}
    />
  );
}
