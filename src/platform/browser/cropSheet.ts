import { fallbackTo } from '@/utils/caughtErrors';
import { moveCropArea, getLargestSquare, type CropMove } from '@/utils/cropArea';
import { toJpegUrl, drawArea } from './photoCanvas';
import { showSheet, element } from './sheet';

const PREVIEW_SIZE = 260;

/** Lets the user drag and zoom a picture under a circle. Resolves with a square JPEG, or null if there is none. */
export async function showCropSheet(file: File, size: number, title: string): Promise<string | null> {
  const picture = await createImageBitmap(file).catch(fallbackTo(null));
  if (!picture) return null;

  const canvas = element('canvas', { width: size, height: size });
  canvas.style.cssText = `display: block; width: ${PREVIEW_SIZE}px; height: ${PREVIEW_SIZE}px; margin: 12px auto; border-radius: 50%; touch-action: none; cursor: grab`;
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

  const whole = getLargestSquare(picture);
  let area = whole;
  const move = (by: CropMove) => {
    area = moveCropArea(area, by, picture);
    drawArea(canvas, picture, area);
  };
  move({});
  zoom.oninput = () => move({ zoom: (Number(zoom.value) * area.side) / whole.side });
  canvas.onpointerdown = (event) => canvas.setPointerCapture(event.pointerId);
  canvas.onpointermove = ({ buttons, movementX, movementY }) => {
    if (buttons) move({ dx: movementX / PREVIEW_SIZE, dy: movementY / PREVIEW_SIZE });
  };

  const done = await showSheet({
    title,
    body,
    choices: [
      { text: 'Done', look: 'main', answer: true },
      { text: 'Cancel', look: 'quiet', answer: false },
    ],
  });
  return done ? toJpegUrl(canvas) : null;
}
