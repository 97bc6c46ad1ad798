// Pixels that a shaky press may move without counting as a drag.
const SLACK = 6;

/** Lets a mouse drag rows sideways like a finger, as a wheel alone can't reach their ends. */
export function scrollByDragging(page: Document): void {
  let row: HTMLElement | null = null;
  let from = { x: 0, scrolled: 0 };
  let isDragging = false;

  page.addEventListener('pointerdown', (event) => {
    isDragging = false;
    row = event.pointerType === 'mouse' && event.button === 0 ? rowAt(event.target as HTMLElement) : null;
    if (row) from = { x: event.clientX, scrolled: row.scrollLeft };
  });
  page.addEventListener('pointermove', (event) => {
    const way = event.clientX - from.x;
    if (!row || (!isDragging && Math.abs(way) < SLACK)) return;
    isDragging = true;
    // With scroll snapping, the row would jump from page to page.
    row.style.scrollSnapType = 'none';
    row.scrollLeft = from.scrolled - way;
  });
  page.addEventListener('pointerup', () => {
    if (row && isDragging) settle(row, row.scrollLeft - from.scrolled);
    row = null;
  });
  page.addEventListener('dragstart', (event) => event.preventDefault());
  const ignoreAfterDrag = (event: Event) => {
    if (!isDragging) return;
    event.preventDefault();
    event.stopPropagation();
  };
  page.addEventListener('click', ignoreAfterDrag, true);
}

/** Scrolls a row with scroll snapping on to the page that it was dragged towards. */
function settle(row: HTMLElement, way: number): void {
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

function rowAt(start: HTMLElement): HTMLElement | null {
  for (let place: HTMLElement | null = start; place; place = place.parentElement) {
    const isWider = place.scrollWidth > place.clientWidth + 1;
    if (isWider && /auto|scroll/.test(getComputedStyle(place).overflowX)) return place;
  }
  return null;
}
