import { useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';
import { linesOf } from './browser/textLines';

export type MeasuredTextProps = TextProps & {
  /** The text of every visible line, whenever a layout has changed them. */
  onLines: (lines: string[]) => void;
};

export function MeasuredText({ onLines, ...text }: MeasuredTextProps) {
  const element = useRef<Text>(null);
  const measure = useRef(() => {});
  const reported = useRef<string>(undefined);

  useLayoutEffect(() => {
    measure.current = () => {
      if (!element.current) return;
      const lines = linesOf(element.current as unknown as HTMLElement).slice(0, text.numberOfLines);
      const fingerprint = lines.join('\n');
      if (fingerprint === reported.current) return;
      reported.current = fingerprint;
      onLines(lines);
    };
    measure.current();
  });
  useLayoutEffect(() => {
    const resized = new ResizeObserver(() => measure.current());
    resized.observe(element.current as unknown as HTMLElement);
    // Lines break elsewhere once the real font has replaced the first one.
    void document.fonts?.ready.then(() => measure.current());
    return () => resized.disconnect();
  }, []);

  return <Text {...text} ref={element} />;
}
