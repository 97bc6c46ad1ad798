// Browsers don't swipe pages away, so they are spared the code for it. But they handle presses differently. On a phone,
// a press goes to the element where it began. A click also depends on the element where it ended. On a page that is
// still sliding in, the two differ, and the click would go to their common ancestor.

/** Allows for a shaky hand. Users who move further have changed their mind. */
const DRAG_TOLERANCE = 6;

let start: PointerEvent | undefined;
document.addEventListener('pointerdown', (event) => (start = event), true);
document.addEventListener('click', redirectClick, true);

function redirectClick(click: MouseEvent): void {
  const pressed = start?.target as Element | undefined;
  if (!start || !pressed || click.target === pressed || !(click.target as Element).contains(pressed)) return;
  if (Math.hypot(click.clientX - start.clientX, click.clientY - start.clientY) > DRAG_TOLERANCE) return;
  // The new click replaces this one. With both, a link would open twice.
  click.stopPropagation();
  click.preventDefault();
  pressed.dispatchEvent(new MouseEvent('click', click));
}

export {};
