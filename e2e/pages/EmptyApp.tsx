import { Text } from 'react-native';

/** The least an app can be: what the bench measures Strimzo against. */
export const App = () => <Text>Strimzo</Text>;
