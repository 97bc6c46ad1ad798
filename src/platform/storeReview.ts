import { device } from './browser/device';
import { element } from './browser/sheet';
import { askInDialog } from './browser/systemDialog';

declare module './browser/device' {
  interface DeviceControls {
    storeReview: { setAvailable(available: boolean): void };
  }
}

let available = true;
device.add('storeReview', {
  setAvailable: (answer) => {
    available = answer;
  },
});

export const isAvailable = async (): Promise<boolean> => available;

/** Asks for a rating inside the app. The store does not say what the person did. */
export async function request(): Promise<void> {
  await askInDialog({
    title: 'Rate Strimzo',
    body: fiveStars(),
    buttons: ['Not now', 'Submit'],
    cancelable: true,
  });
}

/** Lit up to the one that is pressed. */
function fiveStars(): HTMLElement {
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
