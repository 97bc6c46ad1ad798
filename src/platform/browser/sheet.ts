// Simulates the sheets that a phone or an SDK shows over the app. As on a phone, they aren't part of the React tree.

const STYLES = `
.phone-sheet-backdrop { position: fixed; inset: 0; z-index: 10000; display: flex; align-items: flex-end;
  justify-content: center; background: rgba(5, 2, 12, .6); font: 400 14px/20px 'IBMPlexSans-Regular', system-ui, sans-serif; }
.phone-sheet { box-sizing: border-box; width: 100%; max-width: 420px; max-height: 92%; overflow: auto; padding: 20px 16px 16px;
  border-radius: 18px 18px 0 0; background: #fff; color: #1b1330; animation: phone-sheet-up .18s ease-out; }
.phone-sheet-backdrop > :focus { outline: 0; }
.phone-sheet h2 { margin: 0 0 4px; font-size: 18px; line-height: 24px; font-weight: 600; }
.phone-sheet p { margin: 0 0 12px; color: #5d5570; }
.phone-sheet button { display: flex; flex-direction: column; width: 100%; margin-top: 8px; padding: 11px 14px; border: 1px solid #ddd8e8;
  border-radius: 10px; background: #fff; color: inherit; font: inherit; text-align: left; cursor: pointer; }
.phone-sheet button:hover { background: #f6f4fb; }
.phone-sheet button small { color: #7a7190; font-size: 12px; line-height: 16px; }
.phone-sheet button.main { align-items: center; border-color: transparent; background: #2b1259; color: #fff; font-weight: 600; }
.phone-sheet button.quiet { align-items: center; border-color: transparent; color: #5d5570; }
.phone-speech-bar { position: fixed; inset: 32% 12px auto; z-index: 10000; display: flex; gap: 8px; padding: 8px; border-radius: 12px;
  background: #fff; box-shadow: 0 8px 30px rgba(0, 0, 0, .5); font: 400 14px/20px 'IBMPlexSans-Regular', system-ui, sans-serif; }
.phone-speech-bar input { flex: 1; min-width: 0; padding: 8px 10px; border: 1px solid #ddd8e8; border-radius: 8px; font: inherit; }
.phone-speech-bar button { padding: 8px 14px; border: 0; border-radius: 8px; background: #2b1259; color: #fff; font: inherit; cursor: pointer; }
@keyframes phone-sheet-up { from { transform: translateY(24px); opacity: 0; } }`;

type SheetChoice<Value> = {
  text: string;
  detail?: string;
  variant?: 'main' | 'row' | 'quiet';
  value: Value;
};

type SheetOptions<Value> = {
  title: string;
  message?: string;
  body?: HTMLElement;
  choices: SheetChoice<Value>[];
};

/** Resolves with the value of the tapped button. The back key does the same as the last button. */
export function showSheet<Value>({ title, message, body, choices }: SheetOptions<Value>): Promise<Value> {
  return new Promise((resolve) => {
    const closeWith = (value: Value) => {
      removeOverlay();
      resolve(value);
    };
    const buttons = choices.map(({ text, detail, variant = 'row', value }) => {
      const button = createHtmlElement('button', {
        type: 'button',
        className: variant,
        onclick: () => closeWith(value),
      });
      button.append(text);
      if (detail) button.append(createHtmlElement('small', { textContent: detail }));
      return button;
    });
    const sheet = createHtmlElement('section', {
      className: 'phone-sheet',
      role: 'dialog',
      ariaLabel: title,
      ariaModal: 'true',
    });
    sheet.append(createHtmlElement('h2', { textContent: title }));
    if (message) sheet.append(createHtmlElement('p', { textContent: message }));
    if (body) sheet.append(body);
    sheet.append(...buttons);
    const removeOverlay = showOverlay(sheet, { onBack: () => closeWith(choices[choices.length - 1].value) });
  });
}

export function createHtmlElement<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
): HTMLElementTagNameMap[Tag] {
  return Object.assign(document.createElement(tag), properties);
}

const getBackdrops = () => [...document.querySelectorAll<HTMLElement>('.phone-sheet-backdrop')];

/** Lets the topmost sheet handle the phone's back key or Escape. Returns false if no sheet is open. */
export function passBackKeyToSheet(): boolean {
  const backdrop = getBackdrops().at(-1);
  backdrop?.dispatchEvent(new Event('phoneback'));
  return !!backdrop;
}

type CloseHandlers = { onBack: () => void; onTapOutside?: () => void };

/** Dims the app and shows a card over it, which gets the focus. Returns a function that closes it. */
export function showOverlay(card: HTMLElement, { onBack, onTapOutside }: CloseHandlers): () => void {
  const previousFocus = document.activeElement;
  const backdrop = createHtmlElement('div', { className: 'phone-sheet-backdrop' });
  backdrop.addEventListener('phoneback', onBack);
  backdrop.addEventListener('click', (event) => event.target === backdrop && onTapOutside?.());
  backdrop.append(card);
  mountOverApp(backdrop);
  card.tabIndex = -1;
  card.focus();
  return () => {
    const hadFocus = backdrop.contains(document.activeElement) || document.activeElement === document.body;
    backdrop.remove();
    if (hadFocus && previousFocus instanceof HTMLElement) previousFocus.focus({ preventScroll: true });
  };
}

/** Adds a layer over the app, which stays usable where the layer doesn't cover it. */
export function mountOverApp<Layer extends HTMLElement>(layer: Layer): Layer {
  if (!document.getElementById('phone-sheet-styles'))
    document.head.append(createHtmlElement('style', { id: 'phone-sheet-styles', textContent: STYLES }));
  layer.dataset.overApp = '';
  document.body.append(layer);
  return layer;
}

const CONTROL_SELECTOR = 'a[href], button:enabled, input:enabled, textarea:enabled, iframe';

function trapFocusInSheet(event: KeyboardEvent): void {
  const backdrop = getBackdrops().at(-1);
  if (event.key !== 'Tab' || !backdrop) return;
  const controls = [...backdrop.querySelectorAll<HTMLElement>(CONTROL_SELECTOR)];
  const index = controls.indexOf(document.activeElement as HTMLElement);
  const isAtEnd = event.shiftKey ? index <= 0 : index === controls.length - 1;
  if (index >= 0 && !isAtEnd) return;
  event.preventDefault();
  controls.at(event.shiftKey ? -1 : 0)?.focus();
}

if (typeof window !== 'undefined') {
  // Otherwise, an open modal underneath the sheet would take the focus back.
  window.addEventListener(
    'focus',
    (event) => {
      if (event.target instanceof Element && event.target.closest('[data-over-app]')) event.stopPropagation();
    },
    { capture: true },
  );
  window.addEventListener('keydown', trapFocusInSheet, { capture: true });
  // Otherwise, a modal underneath the sheet would also react to Escape.
  window.addEventListener(
    'keyup',
    (event) => event.key === 'Escape' && passBackKeyToSheet() && event.stopPropagation(),
    { capture: true },
  );
}
