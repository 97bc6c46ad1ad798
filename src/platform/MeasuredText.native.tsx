import { Text } from 'react-native';
import type { MeasuredTextProps } from './MeasuredText';

export function MeasuredText({ onLines, ...props }: MeasuredTextProps) {
  return (
    <Text {...props} onTextLayout={(event) => onLines(event.nativeEvent.lines.map((line) => line.text))} />
  );
}
