export { Image, ImageBackground } from 'expo-image';
