import { Text } from 'react-native';

/** The smallest possible app, as a baseline for benchmarks. */
export const App = () => <Text>Strimzo</Text>;
