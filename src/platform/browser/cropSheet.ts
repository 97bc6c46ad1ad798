import { fallbackTo } from '@/utils/caughtErrors';
import { changeCropArea, getLargestSquare, type CropChange } from '@/utils/cropArea';
import { toJpegUrl, drawCroppedPhoto } from './photoCanvas';
import { showSheet, createHtmlElement } from './sheet';

const PREVIEW_SIZE = 260;

/** Resolves with a square JPEG as a data URL, or null if the user cancels or the file can't be read. */
export async function showCropSheet(file: File, size: number, title: string): Promise<string | null> {
  const photo = await createImageBitmap(file).catch(fallbackTo(null));
  if (!photo) return null;

  const canvas = createHtmlElement('canvas', { width: size, height: size });
  canvas.style.cssText = `display: block; width: ${PREVIEW_SIZE}px; height: ${PREVIEW_SIZE}px; margin: 12px auto; border-radius: 50%; touch-action: none; cursor: grab`;
  const zoomSlider = createHtmlElement('input', {
    type: 'range',
    min: '1',
    max: '4',
    step: '0.01',
    value: '1',
    ariaLabel: 'Zoom',
  });
  zoomSlider.style.cssText = 'display: block; width: 100%; accent-color: #2b1259';
  const body = createHtmlElement('div');
  body.append(canvas, zoomSlider);

  const initialArea = getLargestSquare(photo);
  let area = initialArea;
  const redraw = (change: CropChange) => {
    area = changeCropArea(area, change, photo);
    drawCroppedPhoto(canvas, photo, area);
  };
  redraw({});
  // The slider's value is relative to the initial area, but `zoom` is relative to the current one.
  zoomSlider.oninput = () => redraw({ zoom: (Number(zoomSlider.value) * area.side) / initialArea.side });
  canvas.onpointerdown = (event) => canvas.setPointerCapture(event.pointerId);
  canvas.onpointermove = ({ buttons, movementX, movementY }) => {
    if (buttons) redraw({ dx: movementX / PREVIEW_SIZE, dy: movementY / PREVIEW_SIZE });
  };

  const isConfirmed = await showSheet({
    title,
    body,
    choices: [
      { text: 'Done', variant: 'main', value: true },
      { text: 'Cancel', variant: 'quiet', value: false },
    ],
  });
  return isConfirmed ? toJpegUrl(canvas) : null;
}
