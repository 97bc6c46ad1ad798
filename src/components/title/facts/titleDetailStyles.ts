import { StyleSheet } from 'react-native';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';

/** The buttons only take up 94% of this width, but must end where the other sections do. */
const FACTS_WIDTH = (Scale.screenWidth - 2 * PAGE_MARGIN) / 0.94;

/** Styles shared by title, tournament and match pages. */
export const titleDetailStyles = StyleSheet.create({
  /** Images and players are 16:9 on every phone. */
  backDropImageStyles: { width: '100%', height: 'auto', aspectRatio: 16 / 9 },

  /** The facts, with the watch button below them. */
  facts: {
    gap: moderateScale(14),
    marginVertical: moderateScale(14),
    marginLeft: PAGE_MARGIN,
    marginRight: Scale.screenWidth - PAGE_MARGIN - FACTS_WIDTH,
  },
});
