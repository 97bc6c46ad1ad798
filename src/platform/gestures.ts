// A browser does not swipe pages away, and is spared the code for it. But it judges presses in its own way: a phone gives
// one to what lay under the finger when it began, whereas a click also asks what lies there at the end. On a page that is
// still sliding in, that is something else, and the click would go to what holds them both.

/** A hand trembles. Whoever moves on has thought better of it. */
const SLACK = 6;

let start: PointerEvent | undefined;
document.addEventListener('pointerdown', (event) => (start = event), true);
document.addEventListener('click', giveToStart, true);

function giveToStart(click: MouseEvent): void {
  const pressed = start?.target as Element | undefined;
  if (!start || !pressed || click.target === pressed || !(click.target as Element).contains(pressed)) return;
  if (Math.hypot(click.clientX - start.clientX, click.clientY - start.clientY) > SLACK) return;
  // The new click does all that this one would have done. A link would open twice.
  click.stopPropagation();
  click.preventDefault();
  pressed.dispatchEvent(new MouseEvent('click', click));
}

export {};
