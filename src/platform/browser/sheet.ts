// The sheets that the phone or an SDK would show over the app. As on a phone, they are outside React.

const STYLES = `
.phone-sheet-veil { position: fixed; inset: 0; z-index: 10000; display: flex; align-items: flex-end;
  justify-content: center; background: rgba(5, 2, 12, .6); font: 400 14px/20px 'IBMPlexSans-Regular', system-ui, sans-serif; }
.phone-sheet { box-sizing: border-box; width: 100%; max-width: 420px; max-height: 92%; overflow: auto; padding: 20px 16px 16px;
  border-radius: 18px 18px 0 0; background: #fff; color: #1b1330; animation: phone-sheet-up .18s ease-out; }
.phone-sheet-veil > :focus { outline: 0; }
.phone-sheet h2 { margin: 0 0 4px; font-size: 18px; line-height: 24px; font-weight: 600; }
.phone-sheet p { margin: 0 0 12px; color: #5d5570; }
.phone-sheet button { display: flex; flex-direction: column; width: 100%; margin-top: 8px; padding: 11px 14px; border: 1px solid #ddd8e8;
  border-radius: 10px; background: #fff; color: inherit; font: inherit; text-align: left; cursor: pointer; }
.phone-sheet button:hover { background: #f6f4fb; }
.phone-sheet button small { color: #7a7190; font-size: 12px; line-height: 16px; }
.phone-sheet button.main { align-items: center; border-color: transparent; background: #2b1259; color: #fff; font-weight: 600; }
.phone-sheet button.quiet { align-items: center; border-color: transparent; color: #5d5570; }
.phone-strip { position: fixed; inset: 32% 12px auto; z-index: 10000; display: flex; gap: 8px; padding: 8px; border-radius: 12px;
  background: #fff; box-shadow: 0 8px 30px rgba(0, 0, 0, .5); font: 400 14px/20px 'IBMPlexSans-Regular', system-ui, sans-serif; }
.phone-strip input { flex: 1; min-width: 0; padding: 8px 10px; border: 1px solid #ddd8e8; border-radius: 8px; font: inherit; }
.phone-strip button { padding: 8px 14px; border: 0; border-radius: 8px; background: #2b1259; color: #fff; font: inherit; cursor: pointer; }
@keyframes phone-sheet-up { from { transform: translateY(24px); opacity: 0; } }`;

type SheetChoice<Answer> = {
  text: string;
  detail?: string;
  look?: 'main' | 'row' | 'quiet';
  answer: Answer;
};

type Sheet<Answer> = {
  title: string;
  message?: string;
  body?: HTMLElement;
  choices: SheetChoice<Answer>[];
};

/**
 * Shows a sheet over the app. Resolves with the answer of the button that the user, or a test, presses. The back key
 * chooses the last one.
 */
export function showSheet<Answer>({ title, message, body, choices }: Sheet<Answer>): Promise<Answer> {
  return new Promise((resolve) => {
    const answerWith = (answer: Answer) => {
      takeAway();
      resolve(answer);
    };
    const buttons = choices.map(({ text, detail, look = 'row', answer }) => {
      const button = element('button', {
        type: 'button',
        className: look,
        onclick: () => answerWith(answer),
      });
      button.append(text);
      if (detail) button.append(element('small', { textContent: detail }));
      return button;
    });
    const card = element('section', {
      className: 'phone-sheet',
      role: 'dialog',
      ariaLabel: title,
      ariaModal: 'true',
    });
    card.append(element('h2', { textContent: title }));
    if (message) card.append(element('p', { textContent: message }));
    if (body) card.append(body);
    card.append(...buttons);
    const takeAway = showOverlay(card, { onBack: () => answerWith(choices[choices.length - 1].answer) });
  });
}

export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
): HTMLElementTagNameMap[Tag] {
  return Object.assign(document.createElement(tag), properties);
}

const getBackdrops = () => [...document.querySelectorAll<HTMLElement>('.phone-sheet-veil')];

/** Sends the phone's back key or Escape to the topmost sheet. Returns whether there is one. */
export function passBackKeyToSheet(): boolean {
  const sheet = getBackdrops().at(-1);
  sheet?.dispatchEvent(new Event('phoneback'));
  return !!sheet;
}

type CloseHandlers = { onBack: () => void; onTapOutside?: () => void };

/** Shows a card over the darkened app and focuses it. Returns the function that removes both. */
export function showOverlay(card: HTMLElement, { onBack, onTapOutside }: CloseHandlers): () => void {
  const before = document.activeElement;
  const veil = element('div', { className: 'phone-sheet-veil' });
  veil.addEventListener('phoneback', onBack);
  veil.addEventListener('click', (event) => event.target === veil && onTapOutside?.());
  veil.append(card);
  mountOverApp(veil);
  card.tabIndex = -1;
  card.focus();
  return () => {
    const hadFocus = veil.contains(document.activeElement) || document.activeElement === document.body;
    veil.remove();
    if (hadFocus && before instanceof HTMLElement) before.focus({ preventScroll: true });
  };
}

/** Puts a layer on top of the app. Whatever it doesn't cover stays usable. */
export function mountOverApp<Layer extends HTMLElement>(layer: Layer): Layer {
  if (!document.getElementById('phone-sheet-styles'))
    document.head.append(element('style', { id: 'phone-sheet-styles', textContent: STYLES }));
  layer.dataset.overApp = '';
  document.body.append(layer);
  return layer;
}

const CONTROLS = 'a[href], button:enabled, input:enabled, textarea:enabled, iframe';

/** Keeps the Tab key within the topmost sheet. */
function trapTabInSheet(event: KeyboardEvent): void {
  const sheet = getBackdrops().at(-1);
  if (event.key !== 'Tab' || !sheet) return;
  const controls = [...sheet.querySelectorAll<HTMLElement>(CONTROLS)];
  const place = controls.indexOf(document.activeElement as HTMLElement);
  const isAtEnd = event.shiftKey ? place <= 0 : place === controls.length - 1;
  if (place >= 0 && !isAtEnd) return;
  event.preventDefault();
  controls.at(event.shiftKey ? -1 : 0)?.focus();
}

if (typeof window !== 'undefined') {
  // An open modal of the app traps the focus, which would make a sheet above it unusable.
  window.addEventListener(
    'focus',
    (event) => {
      if (event.target instanceof Element && event.target.closest('[data-over-app]')) event.stopPropagation();
    },
    true,
  );
  window.addEventListener('keydown', trapTabInSheet, true);
  // A modal below the sheet also listens to Escape.
  window.addEventListener(
    'keyup',
    (event) => event.key === 'Escape' && passBackKeyToSheet() && event.stopPropagation(),
    true,
  );
}
