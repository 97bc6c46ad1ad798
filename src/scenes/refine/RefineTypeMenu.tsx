import { ScrollView, StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { RefineType } from '@/store/types';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { REFINE_TYPES } from './refineTypes';

type RefineTypeMenuProps = {
  types: RefineType[];
  currentType: RefineType;
  onChoose: (type: RefineType) => void;
};

/** What the list can be filtered by. */
export const RefineTypeMenu = ({ types, currentType, onChoose }: RefineTypeMenuProps) => (
  <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.end}>
    {types.map((type) => {
      const isShown = type === currentType;
      const { icon, activeIcon } = REFINE_TYPES[type]!;
      return (
        <Touchable
          key={type}
          accessibilityRole="tab"
          aria-selected={isShown}
          onPress={() => onChoose(type)}
          style={styles.row}
        >
          <Image
            source={IMAGES[isShown ? activeIcon : icon]}
            tintColor={isShown ? color.activeText : color.mutedText}
            contentFit="contain"
            style={styles.icon}
          />
          <AppText
            text={type}
            fontStyle={isShown ? 'semiBold' : 'medium'}
            style={[styles.title, isShown && styles.shownTitle]}
          />
          <Image
            source={IMAGES.forwordArrowIconforSettings}
            tintColor={isShown ? color.activeText : undefined}
            contentFit="contain"
            style={styles.arrow}
          />
        </Touchable>
      );
    })}
  </ScrollView>
);

const styles = StyleSheet.create({
  end: { paddingBottom: moderateScale(140) },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(59),
    paddingVertical: 5,
    paddingLeft: PAGE_MARGIN,
    borderBottomWidth: 1,
    borderBottomColor: '#30244566',
  },
  icon: { width: moderateScale(20), height: moderateScale(20), marginRight: moderateScale(10) },
  title: { flex: 1, color: color.captionText, fontSize: moderateScale(14) },
  shownTitle: { color: color.activeText },
  arrow: { width: moderateScale(8), height: moderateScale(12), marginHorizontal: moderateScale(2) },
});
