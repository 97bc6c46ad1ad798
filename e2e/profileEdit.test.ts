import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, heading, middleOf, openMePage, text } from './screen';
import { signIn } from './signIn';

test.use({ entry: 'e2e/pages/OnePage.tsx' });

const EDITOR = '/?page=EditProfile';
const RED_DOT =
  'iVBORw0KGgoAAAANSUhEUgAAAAUAAAAFCAYAAACNbyblAAAAHElEQVQI12P4//8/w38GIAXDIBKE0DHxgljNBAAO9TXL0Y4OHwAAAABJRU5ErkJggg==';
const FILE = { name: 'me.png', mimeType: 'image/png', buffer: Buffer.from(RED_DOT, 'base64') };
const NO_PICTURE = { name: 'notes.png', mimeType: 'image/png', buffer: Buffer.from('no picture') };

const photo = (page: Page) => page.getByLabel('Your photo').filter({ visible: true }).locator('img');
const photoAddress = (page: Page) => photo(page).getAttribute('src');

/** Returns the red, green and blue of the top left pixel. */
const getCornerColor = (picture: HTMLImageElement) => {
  const canvas = document.createElement('canvas');
  const paper = canvas.getContext('2d')!;
  paper.drawImage(picture, 0, 0);
  return [...paper.getImageData(0, 0, 1, 1).data.slice(0, 3)];
};

/** Returns the user as stored on the phone. The app stores changes with a short delay. */
const getSavedUser = (page: Page): Promise<{ userName?: string; userImage?: string }> =>
  page.evaluate(() => {
    const { userProfileReducer } = JSON.parse(localStorage.getItem('root')!);
    return JSON.parse(JSON.parse(userProfileReducer).userInfo.userInfoStore);
  });

async function choose(page: Page, source: 'Gallery' | 'Camera', file: typeof FILE | null) {
  await expect(async () => {
    // Browsers open the file chooser only shortly after a click. A busy browser may need another click.
    const opened = page.waitForEvent('filechooser', { timeout: 10_000 });
    const [chooser] = await Promise.all([opened, button(page, source).click()]);
    const isCamera = (await chooser.element().getAttribute('capture')) === 'user';
    expect(isCamera).toBe(source === 'Camera');
    if (file) await chooser.setFiles(file);
    else await chooser.element().dispatchEvent('cancel');
  }).toPass();
}

test('keeps a chosen photo until it is removed, even after a restart', async ({ page, server, device }) => {
  await signIn(page, server);
  await page.goto(EDITOR);
  await expect(page.getByLabel('No photo yet')).toBeVisible();

  await button(page, 'Change photo').click();
  await expect(button(page, 'Remove')).toHaveCount(0);
  await choose(page, 'Gallery', null);
  await choose(page, 'Gallery', NO_PICTURE);
  await expect(page.getByText('Profile Photo')).toBeVisible();
  await choose(page, 'Gallery', FILE);
  await page.getByRole('dialog', { name: 'Edit Photo' }).getByText('Done').click();
  await expect(page.getByText('Profile Photo')).toHaveCount(0);
  await expect(photo(page)).toBeVisible();
  const chosen = await photoAddress(page);
  expect(await photo(page).evaluate(getCornerColor), 'what was transparent').toEqual([255, 255, 255]);

  await expect.poll(() => getSavedUser(page)).toMatchObject({ userImage: chosen });
  await page.reload();
  await expect(photo(page)).toHaveAttribute('src', chosen!);

  await device((phone) => phone.permissions.set('camera', 'denied'));
  await button(page, 'Change photo').click();
  await button(page, 'Camera').click();
  await expect(page.getByText('Profile Photo')).toHaveCount(0);
  await expect(photo(page)).toHaveAttribute('src', chosen!);

  await device((phone) => phone.permissions.set('camera', 'granted'));
  await button(page, 'Change photo').click();
  await choose(page, 'Camera', FILE);
  await page.getByRole('dialog', { name: 'Edit Photo' }).getByText('Cancel').click();
  await expect(photo(page)).toHaveAttribute('src', chosen!);

  const choosers: unknown[] = [];
  page.on('filechooser', (chooser) => choosers.push(chooser));
  await button(page, 'Change photo').click();
  await button(page, 'Remove').click();
  await expect(page.getByLabel('No photo yet')).toBeVisible();
  await expect(page.getByText('Profile Photo')).toHaveCount(0);
  expect(choosers).toEqual([]);
});

test('closes the photo sheet on a pull, a tap beside it, and the back key', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await page.goto(EDITOR);
  const sheet = text(page, 'Profile Photo');
  const pull = async () => {
    // `hover` waits until the sheet has stopped moving, so that the mouse hits its handle.
    await sheet.hover();
    const { x, y } = await middleOf(sheet);
    await page.mouse.move(x, y - 30);
    await page.mouse.down();
    await page.mouse.move(x, y + 150, { steps: 5 });
    await page.mouse.up();
  };
  const tapBeside = () => page.mouse.click(180, 50);
  for (const close of [pull, tapBeside, () => device((phone) => phone.backKey.press())]) {
    await button(page, 'Change photo').click();
    await expect(button(page, 'Gallery')).toBeInViewport({ ratio: 1 });
    await close();
    await expect(sheet).toHaveCount(0);
  }
  await expect(button(page, 'Change photo')).toBeVisible();
});

test('takes a picture on the camera page, and crops it', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/?page=PickCamera');
  const seen = () => page.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth);
  await expect.poll(seen, 'the camera sees something').toBeGreaterThan(0);
  await button(page, 'SNAP').click();
  await page.getByLabel('Crop your photo').dblclick();
  await button(page, 'Done').click();
  await expect(page.getByLabel('Crop your photo')).toHaveCount(0);
  await expect
    .poll(() => getSavedUser(page))
    .toMatchObject({ userImage: expect.stringMatching(/^data:image/) });

  await page.goto(EDITOR);
  await expect(photo(page)).toBeVisible();
  const taken = await photoAddress(page);

  await page.goto('/?page=ChangePhoto&photoUri=data:image/png;base64,bm9uZQ==');
  await expect(page.getByText('This picture cannot be opened')).toBeVisible();
  await expect(button(page, 'Done')).toBeDisabled();
  await page.goto(EDITOR);
  await expect(photo(page)).toHaveAttribute('src', taken!);

  // The whole picture has white corners. A double tap crops them.
  await page.goto(`/?page=ChangePhoto&photoUri=data:image/png;base64,${encodeURIComponent(RED_DOT)}`);
  await page.getByLabel('Crop your photo').dblclick();
  await button(page, 'Done').click();
  await expect.poll(async () => (await getSavedUser(page)).userImage).not.toBe(taken);
  await page.goto(EDITOR);
  expect(await photo(page).evaluate(getCornerColor)).not.toEqual([255, 255, 255]);
});

test('takes no picture without permission to use the camera', async ({ page }) => {
  await page.goto('/?page=PickCamera&permissions=ask');
  await page.getByRole('button', { name: 'Don’t allow' }).click();
  await expect(page.getByText('Strimzo can’t access your camera', { exact: false })).toBeVisible();
  await expect(button(page, 'SNAP')).toHaveCount(0);
});

test('saves a changed name, even an empty one', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto(EDITOR);
  const name = page.getByPlaceholder('Name');
  await expect(name).toHaveValue('Asha');
  await expect(button(page, 'Delete Account')).toHaveCount(0);
  await expect(name).not.toBeEditable();
  await button(page, 'Change name').click();
  await expect(name).toBeFocused();
  await name.fill('  ');
  await button(page, 'Update Details').click();
  await expect(name).toHaveCount(0);
  await expect.poll(() => getSavedUser(page)).toMatchObject({ userName: '' });

  await page.reload();
  await expect(name).toHaveValue('');
  await expect(name).toBeEditable();
});

test('lets users delete their account here on an iPhone', async ({ page, server, consoleErrors }) => {
  await signIn(page, server);
  const failure = await server.override({ path: 'content/v4.1/mobile/deleteuser/products', status: 500 });
  await page.goto(`${EDITOR}&platform=ios`);
  await button(page, 'Delete Account').click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Oops! Something went wrong. Please try again later.')).toBeVisible();
  consoleErrors.length = 0;
  await failure.undo();

  await button(page, 'Delete Account').click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('radio', { name: 'Others' })).toBeVisible();
});

test.describe('in the whole app', () => {
  test.use({ entry: '' });

  test('shows a new photo on every page of the profile', async ({ page, server, consoleErrors }) => {
    await signIn(page, server);
    await page.goto('/');
    const openProfile = async () => {
      await openMePage(page);
      await expect(heading(page, 'Me')).toBeVisible();
    };
    await openProfile();
    await page.getByText('Asha', { exact: true }).filter({ visible: true }).click();
    await expect(text(page, '919800000001')).toBeVisible();
    await button(page, 'Edit profile').click();
    await expect(text(page, '919800000001')).toBeVisible();
    await button(page, 'Change photo').click();
    await choose(page, 'Gallery', FILE);
    await page.getByRole('dialog', { name: 'Edit Photo' }).getByText('Done').click();
    await expect(photo(page)).toBeVisible();
    await button(page, 'Change name').click();
    await page.getByPlaceholder('Name').fill('Asha Rao');
    // A double press must close only this page.
    await button(page, 'Update Details').evaluate((key: HTMLElement) => {
      key.click();
      key.click();
    });
    await expect(button(page, 'Edit profile')).toBeVisible();
    await expect(photo(page)).toBeVisible();
    await expect(text(page, 'Asha Rao')).toBeVisible();
    await button(page, 'Back').click();
    await expect(heading(page, 'Me')).toBeVisible();
    await expect(text(page, 'Asha Rao')).toBeVisible();
    await expect
      .poll(() => getSavedUser(page))
      .toMatchObject({ userImage: expect.stringMatching(/^data:image/) });

    await page.reload();
    await openProfile();
    await expect(photo(page)).toBeVisible();
    // The server answers 404 for empty lists, which the browser logs.
    consoleErrors.splice(0);
  });
});
