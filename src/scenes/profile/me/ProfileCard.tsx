import { StyleSheet, View } from 'react-native';
import { UserPhoto } from '@/scenes/profile/UserPhoto';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { isGeneratedEmail } from '@/account/userDetails';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getInitials } from './getInitials';

// The sign-on server generates an email address for accounts without one.
const isRealEmail = (email?: string) => !!email && !isGeneratedEmail(email);

export function ProfileCard() {
  const { navigate } = useAppNavigation();
  const { userName, userEmail, userNumber } = useContextStore((state) => state.userInfo);
  const name = userName || 'User';
  return (
    <Touchable onPress={() => navigate('UserProfile')} style={styles.card}>
      <UserPhoto size={moderateScale(56)}>
        <AppText text={getInitials(name)} fontStyle="semiBold" style={styles.initials} />
      </UserPhoto>
      <View style={styles.details}>
        <AppText text={name} fontStyle="semiBold" numberOfLines={1} style={styles.name} />
        {isRealEmail(userEmail) && <AppText text={userEmail} numberOfLines={1} style={styles.detail} />}
        {!!userNumber && <AppText text={userNumber} numberOfLines={1} style={styles.detail} />}
      </View>
      <Image source={IMAGES.aroow} tintColor={color.white} contentFit="contain" style={styles.arrow} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: moderateScale(80),
    marginTop: moderateScale(12),
    paddingHorizontal: moderateScale(12),
    borderRadius: moderateScale(10),
    backgroundColor: color.subtleBackground,
  },
  initials: { color: color.white, fontSize: moderateScale(20) },
  details: { flex: 1, marginHorizontal: moderateScale(12) },
  name: { color: color.white, fontSize: moderateScale(16), textTransform: 'capitalize' },
  detail: { marginTop: moderateScale(2), color: color.softText, fontSize: moderateScale(12) },
  arrow: { width: moderateScale(14), height: moderateScale(14) },
});
