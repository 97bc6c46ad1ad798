import { StyleSheet, View } from 'react-native';
import { isGeneratedEmail } from '@/account/userDetails';
import { useContextStore } from '@/context-store/StoreProvider';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { UserPhoto } from '@/scenes/profile/UserPhoto';
import { AppText } from '@/components/ui/text/AppText';
import { IconButton } from '@/components/ui/button/IconButton';

export function ProfileHeader() {
  const navigation = useAppNavigation();
  const { userName, userEmail, userNumber } = useContextStore((state) => state.userInfo);
  return (
    <View style={styles.card}>
      <UserPhoto size={moderateScale(90)} />
      <View style={styles.details}>
        <AppText text={userName || 'User'} fontStyle="bold" numberOfLines={2} style={styles.name} />
        {!isGeneratedEmail(userEmail) && (
          <AppText text={userEmail || '-'} numberOfLines={1} style={styles.detail} />
        )}
        {!!userNumber && <AppText text={userNumber} style={styles.detail} />}
      </View>
      <IconButton
        accessibilityLabel="Edit profile"
        source={IMAGES.edit_icon}
        onPress={() => navigation.navigate('EditProfile')}
        style={styles.editButton}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: PAGE_MARGIN },
  details: { flex: 1, marginHorizontal: moderateScale(15), gap: moderateScale(5) },
  name: { color: color.white, fontSize: moderateScale(18), textTransform: 'capitalize' },
  detail: { color: color.captionText, fontSize: moderateScale(13) },
  editButton: { width: moderateScale(34), height: moderateScale(34), borderRadius: moderateScale(17) },
});
