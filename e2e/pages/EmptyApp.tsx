import { Text } from 'react-native';
export const App = () => <Text>HELLOENTRY</Text>;
