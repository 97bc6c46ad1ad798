// How far the mouse may move before a press becomes a drag, in pixels.
const DRAG_TOLERANCE = 6;

/** Lets users scroll pages and rows by dragging them with the mouse, as with a finger. */
export function enableDragScrolling(phoneDocument: Document): void {
  let pressStart: PointerEvent | null = null;
  let scrollView: HTMLElement | null = null;
  let isHorizontal = false;
  let initialOffset = 0;

  phoneDocument.addEventListener('pointerdown', (event) => {
    pressStart = event.pointerType === 'mouse' && event.button === 0 ? event : null;
    scrollView = null;
  });
  phoneDocument.addEventListener('pointermove', (event) => {
    if (!pressStart) return;
    const deltaX = pressStart.clientX - event.clientX;
    const deltaY = pressStart.clientY - event.clientY;
    if (!scrollView) {
      if (Math.hypot(deltaX, deltaY) < DRAG_TOLERANCE) return;
      isHorizontal = Math.abs(deltaX) > Math.abs(deltaY);
      scrollView = findScrollView(pressStart.target as HTMLElement, isHorizontal);
      if (!scrollView) return void (pressStart = null);
      initialOffset = isHorizontal ? scrollView.scrollLeft : scrollView.scrollTop;
      // With scroll snapping, the row would jump from page to page.
      scrollView.style.scrollSnapType = 'none';
    }
    scrollView.scroll(isHorizontal ? { left: initialOffset + deltaX } : { top: initialOffset + deltaY });
  });
  phoneDocument.addEventListener('pointerup', () => {
    if (pressStart && scrollView) snapToPage(scrollView, scrollView.scrollLeft - initialOffset);
    pressStart = null;
  });
  // Stop the browser from dragging images and links.
  phoneDocument.addEventListener('dragstart', (event) => event.preventDefault());
  const ignoreClickAfterDrag = (event: Event) => {
    if (!scrollView) return;
    event.preventDefault();
    event.stopPropagation();
  };
  phoneDocument.addEventListener('click', ignoreClickAfterDrag, { capture: true });
}

/** If the row has scroll snapping, scrolls on to the next page in the direction of the drag. */
function snapToPage(row: HTMLElement, dragDistance: number): void {
  row.style.scrollSnapType = '';
  if (getComputedStyle(row).scrollSnapType === 'none') return;
  row.style.scrollSnapType = 'none';
  const pages = [...(row.firstElementChild?.children ?? [])] as HTMLElement[];
  const starts = pages.map(({ offsetLeft }) => offsetLeft);
  const target =
    dragDistance > 0
      ? starts.find((start) => start >= row.scrollLeft)
      : starts.findLast((start) => start <= row.scrollLeft);
  row.addEventListener('scrollend', () => (row.style.scrollSnapType = ''), { once: true });
  row.scroll({ left: target ?? row.scrollWidth, behavior: 'smooth' });
}

function findScrollView(innermost: HTMLElement, isHorizontal: boolean): HTMLElement | null {
  for (let element: HTMLElement | null = innermost; element; element = element.parentElement) {
    const { overflowX, overflowY } = getComputedStyle(element);
    const scrollableDistance = isHorizontal
      ? element.scrollWidth - element.clientWidth
      : element.scrollHeight - element.clientHeight;
    if (scrollableDistance > 1 && /auto|scroll/.test(isHorizontal ? overflowX : overflowY)) return element;
  }
  return null;
}
