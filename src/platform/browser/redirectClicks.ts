// Makes clicks work on a page that is still sliding in: a click goes to the element where it began, like a tap on a
// phone. By default, browsers send it to the common ancestor of the elements where it began and ended. These differ if
// the page moves in between.

/** How far a press may move and still count as a click, in pixels. Users who move further have changed their mind. */
const DRAG_TOLERANCE = 6;

let pressStart: PointerEvent | undefined;
document.addEventListener('pointerdown', (event) => (pressStart = event), { capture: true });
document.addEventListener('click', redirectClick, { capture: true });

function redirectClick(click: MouseEvent): void {
  const pressedElement = pressStart?.target as Element | undefined;
  if (
    !pressStart ||
    !pressedElement ||
    click.target === pressedElement ||
    !(click.target as Element).contains(pressedElement)
  )
    return;
  if (Math.hypot(click.clientX - pressStart.clientX, click.clientY - pressStart.clientY) > DRAG_TOLERANCE)
    return;
  // The new click replaces this one. Otherwise, a link would open twice.
  click.stopPropagation();
  click.preventDefault();
  pressedElement.dispatchEvent(new MouseEvent('click', click));
}

export {};
