import { memo } from 'react';
import { getScaledCardLayout, getTitleRowMinHeight } from '@/components/title/card/cardLayout';
import { RowTitleCard } from '@/components/title/card/RowTitleCard';
import { CardStrip } from '@/components/ui/scroll/CardStrip';
import type { TitleRecord } from '@/constants/records';

type TitleRowListProps = {
  data: TitleRecord[];
  section: string;
  widgetName?: string;
};

export const TitleRowList = memo(function TitleRowList({ data, section, widgetName }: TitleRowListProps) {
  const { width } = getScaledCardLayout(section, 'HomeScreen').poster;
  return (
    <CardStrip
      data={data}
      cardWidth={width}
      style={{ minHeight: getTitleRowMinHeight(section) }}
      renderCard={(title, index) => (
        <RowTitleCard
          key={index}
          item={title}
          allData={data}
          section={section}
          pageName="Home"
          widgetName={widgetName}
          style={{ width, ...NO_MARGINS }}
        />
      )}
    />
  );
});

const NO_MARGINS = { marginLeft: 0, marginRight: 0 };
