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
  onSelect: (type: RefineType) => void;
};

export const RefineTypeMenu = ({ types, currentType, onSelect }: RefineTypeMenuProps) => (
  <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.menu}>
    {types.map((type) => {
      const isActive = type === currentType;
      const { icon, activeIcon } = REFINE_TYPES[type]!;
      return (
        <Touchable
          key={type}
          accessibilityRole="tab"
          aria-selected={isActive}
          onPress={() => onSelect(type)}
          style={styles.row}
        >
          <Image
            source={IMAGES[isActive ? activeIcon : icon]}
            tintColor={isActive ? color.activeText : color.mutedText}
            contentFit="contain"
            style={styles.icon}
          />
          <AppText
            text={type}
            fontStyle={isActive ? 'semiBold' : 'medium'}
            style={[styles.label, isActive && styles.activeLabel]}
          />
          <Image
            source={IMAGES.forwordArrowIconforSettings}
            tintColor={isActive ? color.activeText : undefined}
            contentFit="contain"
            style={styles.arrow}
          />
        </Touchable>
      );
    })}
  </ScrollView>
);

const styles = StyleSheet.create({
  menu: { paddingBottom: moderateScale(140) },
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
  label: { flex: 1, color: color.captionText, fontSize: moderateScale(14) },
  activeLabel: { color: color.activeText },
  arrow: { width: moderateScale(8), height: moderateScale(12), marginHorizontal: moderateScale(2) },
});
