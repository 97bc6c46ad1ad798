import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { titleDetailStyles } from './titleDetailStyles';

/** Placeholder for the top of a title, tournament or match page. */
export const TitleHeaderSkeleton = () => (
  <View>
    <SkeletonBlock wrapperStyle={titleDetailStyles.backDropImageStyles} />
    <View style={styles.facts}>
      <SkeletonBlock wrapperStyle={styles.contentType} />
      <View style={styles.factBoxes}>
        {[80, 56, 48, 90].map((width) => (
          <SkeletonBlock key={width} wrapperStyle={[styles.factBox, { width: moderateScale(width) }]} />
        ))}
      </View>
    </View>
    <SynopsisSkeleton />
    <View style={styles.buttons}>
      {[0, 1, 2, 3].map((index) => (
        <SkeletonBlock key={index} wrapperStyle={styles.button} />
      ))}
    </View>
  </View>
);

export const SynopsisSkeleton = () => (
  <View style={styles.synopsis}>
    <SkeletonBlock wrapperStyle={styles.line} />
    <SkeletonBlock wrapperStyle={[styles.line, styles.lastLine]} />
  </View>
);

const CONTENT_WIDTH = layout.SCREEN_WIDTH - 2 * PAGE_MARGIN;
const roundedCorners = { borderRadius: moderateScale(4) };

const styles = StyleSheet.create({
  facts: { paddingTop: moderateScale(16), paddingLeft: PAGE_MARGIN },
  contentType: { ...roundedCorners, width: moderateScale(190), height: moderateScale(18) },
  factBoxes: { flexDirection: 'row', gap: moderateScale(8), marginVertical: moderateScale(14) },
  factBox: { ...roundedCorners, height: moderateScale(30) },
  synopsis: { gap: moderateScale(6), paddingLeft: PAGE_MARGIN },
  line: { ...roundedCorners, width: CONTENT_WIDTH, height: moderateScale(14) },
  lastLine: { width: CONTENT_WIDTH * 0.6 },
  buttons: {
    flexDirection: 'row',
    gap: moderateScale(10),
    marginTop: moderateScale(20),
    marginLeft: PAGE_MARGIN,
  },
  button: { ...roundedCorners, width: moderateScale(60), height: moderateScale(50) },
});
