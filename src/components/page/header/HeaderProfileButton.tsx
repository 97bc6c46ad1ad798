import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { useAppNavigation } from '@/utils/appNavigation';

export function HeaderProfileButton() {
  const navigation = useAppNavigation();
  return (
    <View style={styles.row}>
      <Touchable
        accessibilityLabel="Profile and settings"
        hitSlop={3}
        onPress={() => navigation.navigate('Settings')}
        style={styles.button}
      >
        <Image source={IMAGES.selectedProfile} contentFit="contain" style={styles.icon} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  button: {
    width: 38,
    height: 38,
    borderRadius: 19,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.roundButton,
  },
  icon: { width: 18, height: 18 },
});
