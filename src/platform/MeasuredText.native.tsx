import { Text } from 'react-native';
import type { MeasuredTextProps } from './MeasuredText';

export function MeasuredText({ onLines, ...text }: MeasuredTextProps) {
  return (
    <Text {...text} onTextLayout={(event) => onLines(event.nativeEvent.lines.map((line) => line.text))} />
  );
}
