import { otherwise } from '@/utils/caught';
import { movedArea, wholeSquare, type CropMove } from '@/utils/cropArea';
import { asPhoto, drawArea } from './photoCanvas';
import { askInSheet, element } from './sheet';

const VIEW = 260;

/** Lets the user drag and zoom a picture under a circle. Resolves with a square JPEG, or null if there is none. */
export async function cropInSheet(file: File, size: number, title: string): Promise<string | null> {
  const picture = await createImageBitmap(file).catch(otherwise(null));
  if (!picture) return null;

  const canvas = element('canvas', { width: size, height: size });
  canvas.style.cssText = `display: block; width: ${VIEW}px; height: ${VIEW}px; margin: 12px auto; border-radius: 50%; touch-action: none; cursor: grab`;
  const zoom = element('input', {
    type: 'range',
    min: '1',
    max: '4',
    step: '0.01',
    value: '1',
    ariaLabel: 'Zoom',
  });
  zoom.style.cssText = 'display: block; width: 100%; accent-color: #2b1259';
  const body = element('div');
  body.append(canvas, zoom);

  const whole = wholeSquare(picture);
  let area = whole;
  const move = (by: CropMove) => {
    area = movedArea(area, by, picture);
    drawArea(canvas, picture, area);
  };
  move({});
  zoom.oninput = () => move({ zoom: (Number(zoom.value) * area.side) / whole.side });
  canvas.onpointerdown = (event) => canvas.setPointerCapture(event.pointerId);
  canvas.onpointermove = ({ buttons, movementX, movementY }) => {
    if (buttons) move({ dx: movementX / VIEW, dy: movementY / VIEW });
  };

  const done = await askInSheet({
    title,
    body,
    choices: [
      { text: 'Done', look: 'main', answer: true },
      { text: 'Cancel', look: 'quiet', answer: false },
    ],
  });
  return done ? asPhoto(canvas) : null;
}
