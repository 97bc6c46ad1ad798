import { Text } from 'react-native';
import type { MeasuredTextProps } from './MeasuredText';

export function MeasuredText({ onLinesChange, ...props }: MeasuredTextProps) {
  return (
    <Text
      {...props}
      onTextLayout={(event) => onLinesChange(event.nativeEvent.lines.map((line) => line.text))}
    />
  );
}
