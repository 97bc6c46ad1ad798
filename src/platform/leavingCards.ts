import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

/** Marks the cell of a list, in which one card stands. */
export const CARD_CELL = { dataSet: { cardCell: '' } } as ViewProps;

const CELL = '[data-card-cell]';
const CONTROL = 'button:not([tabindex="-1"]), [tabindex="0"]';

/** The cell that a keyboard is in, also while a menu of its card is open. A finger leaves no focus to see. */
let focusedCell: HTMLElement | null = null;

if (typeof window !== 'undefined')
  window.addEventListener('focusin', ({ target }) => {
    if (target instanceof HTMLElement && !target.closest('[role="dialog"]'))
      focusedCell = target.matches(':focus-visible') ? target.closest(CELL) : null;
  });

/** The card below, or the last one above. The cells of a list stand in no order in the page. */
function neighbourOf(cell: HTMLElement): HTMLElement | undefined {
  const top = (other: HTMLElement) => other.getBoundingClientRect().top;
  const cells = [...(cell.parentElement?.querySelectorAll<HTMLElement>(CELL) ?? [])];
  cells.sort((one, other) => top(one) - top(other));
  const place = cells.indexOf(cell);
  return [...cells.slice(place + 1), ...cells.slice(0, place).reverse()]
    .map((other) => other.querySelector<HTMLElement>(CONTROL))
    .find((control) => !!control);
}

/**
 * Ask it before somebody's wish takes a card out of its list. What it answers tells people who hear the screen, and
 * brings a keyboard to the next card.
 */
export function beforeCardLeaves(): (news: string) => void {
  const cell = focusedCell;
  const next = cell && neighbourOf(cell);
  return (news) => {
    announce(news);
    // The menu of the card closes first: it would pull the focus back.
    setTimeout(() => cell === focusedCell && next?.focus({ preventScroll: true }));
  };
}
