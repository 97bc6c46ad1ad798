import { useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';
import { linesOf } from './browser/textLines';

export type MeasuredTextProps = TextProps & {
  /** Called with the text of each visible line whenever the layout changes them. */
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
    // Line breaks change when the real font replaces the fallback.
    void document.fonts?.ready.then(() => measure.current());
    return () => resized.disconnect();
  }, []);

  return <Text {...text} ref={element} />;
}
