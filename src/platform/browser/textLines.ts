/** Returns an element's text line by line as the browser has wrapped it, by the position of each character. */
export function linesOf(element: HTMLElement): string[] {
  const lines: string[] = [];
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  let middleOfLine = -Infinity;
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    for (let index = 0; index < text.data.length; index++) {
      range.setStart(text, index);
      range.setEnd(text, index + 1);
      // A space that collapsed at a line break has no box. It stays on the line before.
      const box = range.getClientRects()[0];
      if (box && box.top > middleOfLine) {
        lines.push('');
        middleOfLine = (box.top + box.bottom) / 2;
      }
      if (lines.length) lines[lines.length - 1] += text.data[index];
    }
  }
  return lines;
}
