import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import { SCREENS } from '@/constants/screens';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { openPersonPage, type PersonEntry } from './openPersonPage';

type PersonCardProps = {
  item: PersonEntry;
  cardContainer?: StyleProp<ViewStyle>;
  /** The section's title. For "Cast", the card also shows the character, and for "Crew", the job. */
  title?: string;
  /** Shows a row without an image, for lists where images are missing. */
  flag?: boolean;
};

export const PersonCard = memo(function PersonCard({
  item,
  cardContainer,
  title: sectionTitle = '',
  flag: isRow = false,
}: PersonCardProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const { name, headshot } = item.cast ?? item.crew ?? {};
  const openPage = () => openPersonPage(item, navigation, routeName);
  const role = getRole(item, sectionTitle);

  if (isRow)
    return (
      <Touchable onPress={openPage} style={[styles.row, cardContainer]}>
        <View style={styles.rowText}>
          <AppText text={name} fontStyle="medium" numberOfLines={1} style={styles.rowName} />
          {!!role && <AppText text={role} numberOfLines={1} style={styles.role} />}
        </View>
        <Image source={IMAGES.aroow} contentFit="contain" style={styles.arrow} />
      </Touchable>
    );
  return (
    <Touchable onPress={openPage} style={[styles.card, cardContainer]}>
      <PosterImage
        {...HEADSHOT_SIZE}
        source={headshot || undefined}
        borderRadius={moderateScale(6)}
        placeholderSize={styles.placeholder}
      />
      {!!name && <AppText text={name} fontStyle="medium" numberOfLines={2} style={styles.name} />}
      {!!role && <AppText text={role} numberOfLines={2} style={[styles.role, styles.cardRole]} />}
    </Touchable>
  );
});

function getRole({ character_name, role_name }: PersonEntry, sectionTitle: string): string | undefined {
  if (sectionTitle === SCREENS.CAST) return character_name;
  return sectionTitle === SCREENS.CREW ? role_name : undefined;
}

const HEADSHOT_SIZE = { width: moderateScale(81), height: moderateScale(111) };

const styles = StyleSheet.create({
  card: { width: HEADSHOT_SIZE.width, alignItems: 'center' },
  placeholder: { width: moderateScale(56), height: moderateScale(85) },
  name: {
    marginTop: moderateScale(5),
    color: color.white,
    fontSize: moderateScale(12),
    textAlign: 'center',
  },
  role: { marginTop: moderateScale(1), color: color.captionText, fontSize: moderateScale(11) },
  // "Cinematographer" just fits.
  cardRole: { fontSize: moderateScale(10), textAlign: 'center' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(44),
    marginHorizontal: moderateScale(10),
    marginBottom: moderateScale(5),
    paddingLeft: moderateScale(10),
    paddingRight: moderateScale(8),
    borderRadius: moderateScale(4),
    backgroundColor: color.popup,
  },
  rowText: { flex: 1 },
  rowName: { color: color.white, fontSize: moderateScale(12) },
  arrow: { width: moderateScale(10), height: moderateScale(10) },
});
