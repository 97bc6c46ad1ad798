import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

/** Props for a list cell that contains one card. */
export const CARD_CELL_PROPS = { dataSet: { cardCell: '' } } as ViewProps;

const CELL_SELECTOR = '[data-card-cell]';
const CONTROL_SELECTOR = 'button:not([tabindex="-1"]), [tabindex="0"]';

/** The cell with keyboard focus, even while its card's menu is open. Null if focus is elsewhere or came from a tap. */
let focusedCell: HTMLElement | null = null;

if (typeof window !== 'undefined')
  window.addEventListener('focusin', ({ target }) => {
    if (target instanceof HTMLElement && !target.closest('[role="dialog"]'))
      focusedCell = target.matches(':focus-visible') ? target.closest(CELL_SELECTOR) : null;
  });

/** Returns the first control of the next card or, at the end of the list, of the previous one. */
function findNextControl(cell: HTMLElement): HTMLElement | undefined {
  const getTop = (element: HTMLElement) => element.getBoundingClientRect().top;
  const cells = [...(cell.parentElement?.querySelectorAll<HTMLElement>(CELL_SELECTOR) ?? [])];
  // Lists recycle their cells, so the DOM has them in a different order than the screen.
  cells.sort((a, b) => getTop(a) - getTop(b));
  const index = cells.indexOf(cell);
  return [...cells.slice(index + 1), ...cells.slice(0, index).reverse()]
    .map((nextCell) => nextCell.querySelector<HTMLElement>(CONTROL_SELECTOR))
    .find((control) => !!control);
}

/**
 * Call this before a card is removed from a list, and the returned function afterwards. That function announces the
 * removal to screen readers, and moves keyboard focus to the next card.
 */
export function prepareCardRemoval(): (message: string) => void {
  const cell = focusedCell;
  const nextControl = cell && findNextControl(cell);
  return (message) => {
    announce(message);
    // Wait for the card's menu to close, because it restores the previous focus.
    setTimeout(() => cell === focusedCell && nextControl?.focus({ preventScroll: true }));
  };
}
