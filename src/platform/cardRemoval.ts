import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

/** Marks a list cell that contains one card. */
export const CARD_CELL = { dataSet: { cardCell: '' } } as ViewProps;

const CELL = '[data-card-cell]';
const CONTROL = 'button:not([tabindex="-1"]), [tabindex="0"]';

/** The cell with keyboard focus, even while a menu of its card is open. Touches leave no visible focus. */
let focusedCell: HTMLElement | null = null;

if (typeof window !== 'undefined')
  window.addEventListener('focusin', ({ target }) => {
    if (target instanceof HTMLElement && !target.closest('[role="dialog"]'))
      focusedCell = target.matches(':focus-visible') ? target.closest(CELL) : null;
  });

/**
 * Returns the first control of the next card below, or else above. List cells are in no particular order in the DOM.
 */
function findNextControl(cell: HTMLElement): HTMLElement | undefined {
  const top = (other: HTMLElement) => other.getBoundingClientRect().top;
  const cells = [...(cell.parentElement?.querySelectorAll<HTMLElement>(CELL) ?? [])];
  cells.sort((one, other) => top(one) - top(other));
  const place = cells.indexOf(cell);
  return [...cells.slice(place + 1), ...cells.slice(0, place).reverse()]
    .map((other) => other.querySelector<HTMLElement>(CONTROL))
    .find((control) => !!control);
}

/**
 * Call this before an action of the user removes a card from its list, and the returned function when it's gone. That
 * announces the news to screen readers, and moves keyboard focus to the next card.
 */
export function prepareCardRemoval(): (news: string) => void {
  const cell = focusedCell;
  const next = cell && findNextControl(cell);
  return (news) => {
    announce(news);
    // Waits for the card's menu to close, as that would pull the focus back.
    setTimeout(() => cell === focusedCell && next?.focus({ preventScroll: true }));
  };
}
