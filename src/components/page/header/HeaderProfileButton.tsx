import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { useAppNavigation } from '@/utils/appNavigation';

export function HeaderProfileButton() {
  const navigation = useAppNavigation();
  return (
    <View style={styles.row}>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel="Profile and settings"
        activeOpacity={0.7}
        onPress={() => navigation.navigate('Settings')}
        style={styles.circle}
      >
        <Image source={IMAGES.selectedProfile} contentFit="contain" style={styles.icon} />
      </TouchableOpacity>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  circle: {
    width: 38,
    height: 38,
    borderRadius: 19,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#37147B',
  },
  icon: { width: 18, height: 18 },
});
