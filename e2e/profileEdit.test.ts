import type { Page } from '@playwright/test';
import { expect, clearConsoleErrors, pressBackKey, test } from './app';
import { button, getCenter, heading, openMePage, pressTwice, text } from './screen';
import { signIn } from './signIn';

test.use({ entry: 'e2e/pages/PageOverTabs.tsx' });

const EDITOR_URL = '/?page=EditProfile';
const RED_DOT =
  'iVBORw0KGgoAAAANSUhEUgAAAAUAAAAFCAYAAACNbyblAAAAHElEQVQI12P4//8/w38GIAXDIBKE0DHxgljNBAAO9TXL0Y4OHwAAAABJRU5ErkJggg==';
const PHOTO_FILE = { name: 'me.png', mimeType: 'image/png', buffer: Buffer.from(RED_DOT, 'base64') };
const NOT_AN_IMAGE = { name: 'notes.png', mimeType: 'image/png', buffer: Buffer.from('not an image') };

const photo = (page: Page) => page.getByLabel('Your photo').filter({ visible: true }).locator('img');
const getPhotoUrl = (page: Page) => photo(page).getAttribute('src');

/** Returns the red, green and blue of the top left pixel. */
const getCornerColor = (image: HTMLImageElement) => {
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d')!;
  context.drawImage(image, 0, 0);
  return [...context.getImageData(0, 0, 1, 1).data.slice(0, 3)];
};

/** Returns the user's details as saved on the phone. The app saves changes with a short delay. */
const getSavedUser = (page: Page): Promise<{ userName?: string; userImage?: string }> =>
  page.evaluate(() => {
    const { userProfileReducer } = JSON.parse(localStorage.getItem('root')!);
    return JSON.parse(JSON.parse(userProfileReducer).userInfo.userInfoStore);
  });

async function choosePhoto(page: Page, source: 'Gallery' | 'Camera', file: typeof PHOTO_FILE | null) {
  await expect(async () => {
    // Browsers only allow a file chooser shortly after a click. A busy browser may need another click.
    const fileChooserPromise = page.waitForEvent('filechooser', { timeout: 10_000 });
    const [chooser] = await Promise.all([fileChooserPromise, button(page, source).click()]);
    const isCamera = (await chooser.element().getAttribute('capture')) === 'user';
    expect(isCamera).toBe(source === 'Camera');
    if (file) await chooser.setFiles(file);
    else await chooser.element().dispatchEvent('cancel');
  }).toPass();
}

test('keeps a chosen photo until the user removes it', async ({ page, server, device }) => {
  await signIn(page, server);
  await page.goto(EDITOR_URL);
  await expect(page.getByLabel('No photo yet')).toBeVisible();

  await button(page, 'Change photo').click();
  await expect(button(page, 'Remove')).toHaveCount(0);
  await choosePhoto(page, 'Gallery', null);
  await choosePhoto(page, 'Gallery', NOT_AN_IMAGE);
  await expect(page.getByText('Profile Photo')).toBeVisible();
  await choosePhoto(page, 'Gallery', PHOTO_FILE);
  await page.getByRole('dialog', { name: 'Edit Photo' }).getByText('Done').click();
  await expect(page.getByText('Profile Photo')).toHaveCount(0);
  await expect(photo(page)).toBeVisible();
  const chosenUrl = await getPhotoUrl(page);
  expect(await photo(page).evaluate(getCornerColor), 'transparent pixels become white').toEqual([
    255, 255, 255,
  ]);

  await expect.poll(() => getSavedUser(page)).toMatchObject({ userImage: chosenUrl });
  await page.reload();
  await expect(photo(page)).toHaveAttribute('src', chosenUrl!);

  await device((phone) => phone.permissions.set('camera', 'denied'));
  await button(page, 'Change photo').click();
  await button(page, 'Camera').click();
  await expect(page.getByText('Profile Photo')).toHaveCount(0);
  await expect(photo(page)).toHaveAttribute('src', chosenUrl!);

  await device((phone) => phone.permissions.set('camera', 'granted'));
  await button(page, 'Change photo').click();
  await choosePhoto(page, 'Camera', PHOTO_FILE);
  await page.getByRole('dialog', { name: 'Edit Photo' }).getByText('Cancel').click();
  await expect(photo(page)).toHaveAttribute('src', chosenUrl!);

  const choosers: unknown[] = [];
  page.on('filechooser', (chooser) => choosers.push(chooser));
  await button(page, 'Change photo').click();
  await button(page, 'Remove').click();
  await expect(page.getByLabel('No photo yet')).toBeVisible();
  await expect(page.getByText('Profile Photo')).toHaveCount(0);
  expect(choosers).toEqual([]);
});

test('closes the photo sheet on a swipe, a tap outside it or the back key', async ({
  page,
  server,
  device,
}) => {
  await signIn(page, server);
  await page.goto(EDITOR_URL);
  const sheetHeading = text(page, 'Profile Photo');
  const swipeDown = async () => {
    // `hover` waits until the sheet has stopped moving, so that the mouse hits its handle.
    await sheetHeading.hover();
    const { x, y } = await getCenter(sheetHeading);
    await page.mouse.move(x, y - 30);
    await page.mouse.down();
    await page.mouse.move(x, y + 150, { steps: 5 });
    await page.mouse.up();
  };
  const tapOutside = () => page.mouse.click(180, 50);
  for (const close of [swipeDown, tapOutside, () => pressBackKey(device)]) {
    await button(page, 'Change photo').click();
    await expect(button(page, 'Gallery')).toBeInViewport({ ratio: 1 });
    await close();
    await expect(sheetHeading).toHaveCount(0);
  }
  await expect(button(page, 'Change photo')).toBeVisible();
});

test('keeps the photo from the camera if the next file is not an image', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto('/?page=PickCamera');
  const getVideoWidth = () => page.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth);
  await expect.poll(getVideoWidth, 'the camera shows a video').toBeGreaterThan(0);
  await button(page, 'SNAP').click();
  await page.getByLabel('Crop your photo').dblclick();
  await button(page, 'Done').click();
  await expect(page.getByLabel('Crop your photo')).toHaveCount(0);
  await expect
    .poll(() => getSavedUser(page))
    .toMatchObject({ userImage: expect.stringMatching(/^data:image/) });

  await page.goto(EDITOR_URL);
  await expect(photo(page)).toBeVisible();
  const cameraPhotoUrl = await getPhotoUrl(page);

  await page.goto('/?page=ChangePhoto&photoUri=data:image/png;base64,bm9uZQ==');
  await expect(page.getByText('This photo cannot be opened')).toBeVisible();
  await expect(button(page, 'Done')).toBeDisabled();
  await page.goto(EDITOR_URL);
  await expect(photo(page)).toHaveAttribute('src', cameraPhotoUrl!);
});

test('saves only the part of a photo that the user zooms in on', async ({ page, server }) => {
  await signIn(page, server);
  // The dot's transparent corners would become white. Zooming in with a double tap crops them off.
  await page.goto(`/?page=ChangePhoto&photoUri=data:image/png;base64,${encodeURIComponent(RED_DOT)}`);
  await page.getByLabel('Crop your photo').dblclick();
  await button(page, 'Done').click();
  await expect
    .poll(() => getSavedUser(page))
    .toMatchObject({ userImage: expect.stringMatching(/^data:image/) });
  await page.goto(EDITOR_URL);
  expect(await photo(page).evaluate(getCornerColor)).not.toEqual([255, 255, 255]);
});

test("doesn't offer to take a photo if the user denies access to the camera", async ({ page }) => {
  await page.goto('/?page=PickCamera&permissions=ask');
  await page.getByRole('button', { name: 'Don’t allow' }).click();
  await expect(page.getByText('Strimzo can’t access your camera', { exact: false })).toBeVisible();
  await expect(button(page, 'SNAP')).toHaveCount(0);
});

test('lets users remove their name', async ({ page, server }) => {
  await signIn(page, server);
  await page.goto(EDITOR_URL);
  const nameField = page.getByPlaceholder('Name');
  await expect(nameField).toHaveValue('Asha');
  await expect(button(page, 'Delete Account')).toHaveCount(0);
  await expect(nameField).not.toBeEditable();
  await button(page, 'Change name').click();
  await expect(nameField).toBeFocused();
  await nameField.fill('  ');
  await button(page, 'Update Details').click();
  await expect(nameField).toHaveCount(0);
  await expect.poll(() => getSavedUser(page)).toMatchObject({ userName: '' });

  await page.reload();
  await expect(nameField).toHaveValue('');
  await expect(nameField).toBeEditable();
});

test('lets iPhone users retry if "Delete Account" fails to open', async ({ page, server, consoleErrors }) => {
  await signIn(page, server);
  const outage = await server.override({
    path: 'content/v4.1/mobile/deleteuser/products',
    status: 500,
  });
  await page.goto(`${EDITOR_URL}&platform=ios`);
  await button(page, 'Delete Account').click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Oops! Something went wrong. Please try again later.')).toBeVisible();
  clearConsoleErrors(consoleErrors);
  await outage.undo();

  await button(page, 'Delete Account').click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('radio', { name: 'Others' })).toBeVisible();
});

test.describe('the profile', () => {
  test.use({ entry: '' });

  test('shows a new name and photo on all of its pages', async ({ page, server, consoleErrors }) => {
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
    await choosePhoto(page, 'Gallery', PHOTO_FILE);
    await page.getByRole('dialog', { name: 'Edit Photo' }).getByText('Done').click();
    await expect(photo(page)).toBeVisible();
    await button(page, 'Change name').click();
    await page.getByPlaceholder('Name').fill('Asha Rao');
    // A double tap must close only this page.
    await pressTwice(page, 'Update Details');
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
    clearConsoleErrors(consoleErrors);
  });
});
