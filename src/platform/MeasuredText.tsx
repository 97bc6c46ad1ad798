import { useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';
import { getTextLines } from './browser/textLines';

export type MeasuredTextProps = TextProps & {
  /** Called with the text of each visible line, initially and whenever the lines change. */
  onLinesChange: (lines: string[]) => void;
};

export function MeasuredText({ onLinesChange, ...props }: MeasuredTextProps) {
  const textRef = useRef<Text>(null);
  const reportLinesRef = useRef(() => {});
  const reportedText = useRef<string>(undefined);

  useLayoutEffect(() => {
    reportLinesRef.current = () => {
      if (!textRef.current) return;
      const lines = getTextLines(textRef.current as unknown as HTMLElement).slice(0, props.numberOfLines);
      const joinedLines = lines.join('\n');
      if (joinedLines === reportedText.current) return;
      reportedText.current = joinedLines;
      onLinesChange(lines);
    };
    reportLinesRef.current();
  });
  useLayoutEffect(() => {
    const resizeObserver = new ResizeObserver(() => reportLinesRef.current());
    resizeObserver.observe(textRef.current as unknown as HTMLElement);
    // Line breaks change when the real font replaces the fallback.
    void document.fonts?.ready.then(() => reportLinesRef.current());
    return () => resizeObserver.disconnect();
  }, []);

  return <Text {...props} ref={textRef} />;
}
