/** Returns an element's text, split where the browser has wrapped it. */
export function getTextLines(element: HTMLElement): string[] {
  const lines: string[] = [];
  const textNodes = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  let middleOfLine = -Infinity;
  while (textNodes.nextNode()) {
    const textNode = textNodes.currentNode as Text;
    for (let index = 0; index < textNode.data.length; index++) {
      range.setStart(textNode, index);
      range.setEnd(textNode, index + 1);
      // A space at a line break collapses and has no box, so it's added to the previous line.
      const box = range.getClientRects()[0];
      if (box && box.top > middleOfLine) {
        lines.push('');
        middleOfLine = (box.top + box.bottom) / 2;
      }
      if (lines.length) lines[lines.length - 1] += textNode.data[index];
    }
  }
  return lines;
}
