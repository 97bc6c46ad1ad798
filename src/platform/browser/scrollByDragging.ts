// Pixels that a shaky press may move without counting as a drag.
const DRAG_TOLERANCE = 6;

/** Lets a mouse drag pages and rows like a finger. */
export function scrollByDragging(page: Document): void {
  let start: PointerEvent | null = null;
  let view: HTMLElement | null = null;
  let isSideways = false;
  let scrolled = 0;

  page.addEventListener('pointerdown', (event) => {
    start = event.pointerType === 'mouse' && event.button === 0 ? event : null;
    view = null;
  });
  page.addEventListener('pointermove', (event) => {
    if (!start) return;
    const x = start.clientX - event.clientX;
    const y = start.clientY - event.clientY;
    if (!view) {
      if (Math.hypot(x, y) < DRAG_TOLERANCE) return;
      isSideways = Math.abs(x) > Math.abs(y);
      view = viewAt(start.target as HTMLElement, isSideways);
      if (!view) return void (start = null);
      scrolled = isSideways ? view.scrollLeft : view.scrollTop;
      // With scroll snapping, the row would jump from page to page.
      view.style.scrollSnapType = 'none';
    }
    view.scroll(isSideways ? { left: scrolled + x } : { top: scrolled + y });
  });
  page.addEventListener('pointerup', () => {
    if (start && view) snapToPage(view, view.scrollLeft - scrolled);
    start = null;
  });
  page.addEventListener('dragstart', (event) => event.preventDefault());
  const ignoreAfterDrag = (event: Event) => {
    if (!view) return;
    event.preventDefault();
    event.stopPropagation();
  };
  page.addEventListener('click', ignoreAfterDrag, true);
}

/** Scrolls a row with scroll snapping on to the page that it was dragged towards. */
function snapToPage(row: HTMLElement, way: number): void {
  row.style.scrollSnapType = '';
  if (getComputedStyle(row).scrollSnapType === 'none') return;
  row.style.scrollSnapType = 'none';
  const pages = [...(row.firstElementChild?.children ?? [])] as HTMLElement[];
  const starts = pages.map(({ offsetLeft }) => offsetLeft);
  const left =
    way > 0
      ? starts.find((start) => start >= row.scrollLeft)
      : starts.findLast((start) => start <= row.scrollLeft);
  row.addEventListener('scrollend', () => (row.style.scrollSnapType = ''), { once: true });
  row.scroll({ left: left ?? row.scrollWidth, behavior: 'smooth' });
}

function viewAt(start: HTMLElement, isSideways: boolean): HTMLElement | null {
  for (let place: HTMLElement | null = start; place; place = place.parentElement) {
    const { overflowX, overflowY } = getComputedStyle(place);
    const hidden = isSideways
      ? place.scrollWidth - place.clientWidth
      : place.scrollHeight - place.clientHeight;
    if (hidden > 1 && /auto|scroll/.test(isSideways ? overflowX : overflowY)) return place;
  }
  return null;
}
