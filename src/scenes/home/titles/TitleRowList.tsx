import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { scaledPosterLayout } from '@/components/title/card/posterLayout';
import { RowTitleCard } from '@/components/title/card/RowTitleCard';
import { CardStrip } from '@/components/ui/scroll/CardStrip';
import type { TitleRecord } from '@/constants/records';

type TitleRowListProps = {
  data: TitleRecord[];
  pageName?: string;
  section?: string;
  widgetName?: string;
  containerStyle?: StyleProp<ViewStyle>;
};

/** A strip of title cards that scrolls sideways. */
export const TitleRowList = memo(function TitleRowList({
  data,
  pageName,
  section = '',
  widgetName,
  containerStyle,
}: TitleRowListProps) {
  const { width } = scaledPosterLayout(section, 'HomeScreen').poster;
  return (
    <CardStrip
      data={data}
      cardWidth={width}
      style={containerStyle}
      renderCard={(title, index) => (
        <RowTitleCard
          key={index}
          item={title}
          allData={data}
          section={section}
          pageName={pageName}
          widgetName={widgetName}
          style={{ width, ...NO_MARGINS }}
        />
      )}
    />
  );
});

const NO_MARGINS = { marginLeft: 0, marginRight: 0 };
