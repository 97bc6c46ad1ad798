/** The lines into which the browser has broken an element's text, found by where each character stands. */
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
      // A blank that the break has swallowed has no box and stays with the line before.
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
