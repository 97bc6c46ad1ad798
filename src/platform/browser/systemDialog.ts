import { createHtmlElement, showOverlay } from './sheet';

const STYLES = `
.phone-dialog { box-sizing: border-box; width: min(312px, calc(100% - 48px)); margin: auto; padding: 24px 24px 16px;
  border-radius: 28px; background: #2b2930; color: #cac4d0; font: 400 14px/20px Roboto, 'IBMPlexSans-Regular', system-ui, sans-serif;
  white-space: pre-line; overflow-wrap: anywhere; box-shadow: 0 12px 40px rgba(0, 0, 0, .5); animation: phone-dialog-in .15s ease-out; }
.phone-dialog h2 { margin: 0 0 16px; color: #e6e0e9; font-size: 22px; line-height: 28px; font-weight: 400; }
.phone-dialog div { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; margin-top: 20px; }
.phone-dialog button { padding: 10px 12px; border: 0; border-radius: 20px; background: none; color: #d0bcff;
  font: 500 14px/20px Roboto, 'IBMPlexSans-Regular', system-ui, sans-serif; cursor: pointer; }
.phone-dialog button:hover, .phone-dialog button:focus-visible { background: rgba(208, 188, 255, .12); outline: 0; }
@keyframes phone-dialog-in { from { transform: scale(.94); opacity: 0; } }`;

type DialogOptions = {
  title: string;
  message?: string;
  body?: HTMLElement;
  buttons: string[];
  cancelable?: boolean;
};

/** Resolves with the index of the tapped button, or null if the dialog was dismissed. */
export function showSystemDialog({
  title,
  message,
  body,
  buttons,
  cancelable,
}: DialogOptions): Promise<number | null> {
  return new Promise((resolve) => {
    const closeWith = (buttonIndex: number | null) => {
      removeOverlay();
      resolve(buttonIndex);
    };
    const buttonRow = createHtmlElement('div');
    buttonRow.append(
      ...buttons.map((text, index) =>
        createHtmlElement('button', { type: 'button', textContent: text, onclick: () => closeWith(index) }),
      ),
    );
    const card = createHtmlElement('section', {
      className: 'phone-dialog',
      role: 'alertdialog',
      ariaModal: 'true',
    });
    card.ariaLabel = title || message || '';
    if (title) card.append(createHtmlElement('h2', { textContent: title }));
    if (message) card.append(message);
    if (body) card.append(body);
    card.append(createHtmlElement('style', { textContent: STYLES }), buttonRow);

    const dismiss = () => cancelable && closeWith(null);
    const removeOverlay = showOverlay(card, { onBack: dismiss, onTapOutside: dismiss });
  });
}
