import { askInSheet, element } from './sheet';

const VIEW = 260;

/** Lets a person drag and zoom a picture under a circle. Answers a square JPEG, or null when it is no picture. */
export async function cropInSheet(file: File, size: number, title: string): Promise<string | null> {
  const picture = await createImageBitmap(file).catch(() => null);
  if (!picture) return null;

  const canvas = element('canvas', { width: size, height: size });
  canvas.style.cssText = `display: block; width: ${VIEW}px; height: ${VIEW}px; margin: 12px auto; border-radius: 50%; touch-action: none; cursor: grab; background: #100721`;
  const zoom = element('input', {
    type: 'range',
    min: '1',
    max: '4',
    step: '0.01',
    value: '1',
    ariaLabel: 'Zoom',
  });
  zoom.style.cssText = 'display: block; width: 100%';
  const body = element('div');
  body.append(canvas, zoom);

  const centre = { x: picture.width / 2, y: picture.height / 2 };
  const draw = () => {
    const side = Math.min(picture.width, picture.height) / Number(zoom.value);
    const within = (value: number, length: number) => Math.min(Math.max(value, side / 2), length - side / 2);
    centre.x = within(centre.x, picture.width);
    centre.y = within(centre.y, picture.height);
    canvas
      .getContext('2d')
      ?.drawImage(picture, centre.x - side / 2, centre.y - side / 2, side, side, 0, 0, size, size);
    return side / VIEW;
  };
  let scale = draw();
  zoom.oninput = () => {
    scale = draw();
  };
  canvas.onpointerdown = (event) => canvas.setPointerCapture(event.pointerId);
  canvas.onpointermove = (event) => {
    if (!event.buttons) return;
    centre.x -= event.movementX * scale;
    centre.y -= event.movementY * scale;
    draw();
  };

  const done = await askInSheet({
    title,
    body,
    choices: [
      { text: 'Done', look: 'main', answer: true },
      { text: 'Cancel', look: 'quiet', answer: false },
    ],
  });
  return done ? canvas.toDataURL('image/jpeg', 0.85) : null;
}
