import { Dimensions } from 'react-native';
import { reloadAppAsync } from 'expo';
import { quietly } from './quietly';

// Whoever enlarges the display in the phone's settings comes back to an app in memory, which has measured all its sizes
// before. Android opens its pages anew then in any case.
const { scale } = Dimensions.get('window');
Dimensions.addEventListener('change', ({ window }) => {
  if (window.scale !== scale) quietly(() => reloadAppAsync('The display has another size'));
});
