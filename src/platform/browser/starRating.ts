import { createHtmlElement } from './sheet';

export function createStarRating(): HTMLElement {
  const row = createHtmlElement('div');
  const fillStars = (count: number) =>
    stars.forEach((star, index) => {
      star.textContent = index < count ? '★' : '☆';
    });
  const stars = [1, 2, 3, 4, 5].map((count) => {
    const star = createHtmlElement('button', {
      type: 'button',
      ariaLabel: `${count} of 5 stars`,
      onclick: () => fillStars(count),
    });
    star.style.fontSize = '26px';
    return star;
  });
  fillStars(0);
  row.append(...stars);
  row.style.cssText = 'justify-content: center; gap: 0; margin: 0';
  return row;
}
