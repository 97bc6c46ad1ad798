import { element } from './sheet';

/** Five stars, lit up to the one that was pressed. */
export function fiveStars(): HTMLElement {
  const row = element('div');
  const light = (count: number) =>
    stars.forEach((star, place) => {
      star.textContent = place < count ? '★' : '☆';
    });
  const stars = [1, 2, 3, 4, 5].map((count) => {
    const star = element('button', {
      type: 'button',
      ariaLabel: `${count} of 5 stars`,
      onclick: () => light(count),
    });
    star.style.fontSize = '26px';
    return star;
  });
  light(0);
  row.append(...stars);
  row.style.cssText = 'justify-content: center; gap: 0; margin: 0';
  return row;
}
