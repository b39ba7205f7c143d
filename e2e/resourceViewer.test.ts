/*
 * Walks through the resource viewer as its users do: paging between entries by keyboard, writing a
 * description, editing Markdown, changing a link and downloading a file. All tests share one
 * signed-in page and one world, so edits stay on the server, while the reload before each test
 * closes the viewer and clears what was typed. Refusals are arranged through the sandbox's
 * steering to see that unsaved text outlives them.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';

let world: World;
let page: Page;
/**
 * A locator looks anew each time it is used, so this one, made before any dialog is open, fits
 * whichever is open later.
 */
let viewer: Locator;

beforeAll(async () => {
  world = await openWorld();
  page = await world.signIn();
  // Stands in for every outside page. Its link tries to replace the whole window and not just the
  // frame.
  const body = '<a href="/elsewhere" target="_top">Take over the window</a>';
  await page.route('https://*.example/**', (route) => route.fulfill({ contentType: 'text/html', body }));
  viewer = page.getByRole('dialog');
});
beforeEach(async () => {
  await page.goto('/gallery/resource-viewer');
});
afterAll(() => world.close());

/**
 * Looks inside the gallery's own section, so a button of the same name in the dialog isn't taken
 * for the entry.
 */
const open = (name: string) => page.locator('#resource-viewer').getByRole('button', { name }).click();

test('every kind of entry is shown, one after the other, without leaving the keyboard', async () => {
  await open('Staging site');
  await viewer.frameLocator('iframe').getByText('Take over the window').click();
  // After the click in the frame, keys would go to the framed page. This brings the focus back to
  // the viewer.
  await viewer.getByRole('heading', { name: 'Staging site' }).click();
  // In the order of the entries, starting after the one already open. The last step goes round
  // from "gone.md" to the first.
  for (const [name, shown] of [
    ['Words we use', viewer.getByText('is marked and kept')],
    ['trail-map-brief.pdf', viewer.getByRole('button', { name: 'Download file' })],
    ['pin-colours.png', viewer.getByRole('img', { name: 'pin-colours.png' })],
    ['launch-checklist.md', viewer.getByRole('heading', { name: 'Who to call' })],
    ['walkthrough.mp4', viewer.locator('video')],
    ['fonts.zip', viewer.getByRole('button', { name: 'Download file' })],
    ['gone.md', viewer.getByText("Couldn't load the markdown file: HTTP 404")],
    ['Staging site', viewer.locator('iframe')],
  ] as const) {
    await page.keyboard.press('ArrowRight');
    // Waiting for the name first matters, because several entries show the same thing, such as a
    // download button.
    await page.getByRole('dialog', { name }).waitFor();
    await shown.waitFor();
  }
  // The link in the frame was clicked long ago; had it taken over the window, the path would be
  // another.
  expect(new URL(page.url()).pathname).toBe('/gallery/resource-viewer');
  await page.keyboard.press('ArrowLeft');
  await page.getByRole('dialog', { name: 'gone.md' }).waitFor();
  await page.keyboard.press('Escape');
  await viewer.waitFor({ state: 'detached' });
  // Closing returns the focus to the button that had opened the viewer.
  await page.getByRole('button', { name: 'Staging site' }).and(page.locator(':focus')).waitFor();
});

test('a description that is not saved yet waits for its author, and a refused one too', async () => {
  await open('pin-colours.png');
  await viewer.getByRole('button', { name: 'Add description' }).click();
  const description = viewer.getByLabel('Description');
  await description.fill('Approved by ');
  // In a text field the arrow moves the caret. Had it paged back as well, "Next" would lead to
  // "pin-colours.png" again and not to the checklist.
  await description.press('ArrowLeft');
  await viewer.getByRole('button', { name: 'Next' }).click();
  await viewer.getByRole('heading', { name: 'launch-checklist.md' }).waitFor();
  await page.keyboard.press('ArrowLeft');
  // The draft is still there after the detour, and typing at its end completes it to "Approved by
  // Kestrel".
  await description.press('End');
  await description.pressSequentially('Kestrel');

  world.sandbox.steering.fail('PUT project-files/<id>/meta', 422, { error: 'Not now.' });
  await description.press('Control+Enter');
  await page.getByText('Not now.').waitFor();
  // The same keys again without retyping: the refusal must have left the text and the field as
  // they were.
  await description.press('Control+Enter');
  await description.waitFor({ state: 'detached' });
  await viewer.getByText('Approved by Kestrel').waitFor();
  // The first request is the refused one, which is recorded too, so the second is the one that was
  // saved.
  const [, saved] = world.sandbox.steering.received('PUT project-files/<id>/meta');
  expect(saved).toMatchObject({ url: '/api/project-files/4/meta', sent: { description: 'Approved by Kestrel' } });

  await viewer.getByRole('button', { name: 'Edit' }).press('Enter');
  await description.fill('Something else');
  // Escape with unsaved text asks first and doesn't close the viewer. Discarding returns to the
  // saved description.
  await description.press('Escape');
  await page.getByRole('button', { name: 'Discard changes' }).click();
  await viewer.getByText('Approved by Kestrel').waitFor();
});

test('a Markdown file is edited beside its preview', async () => {
  await open('launch-checklist.md');
  await viewer.getByRole('button', { name: 'Edit' }).click();
  // The markup of the image must add nothing to the heading, whose name is expected to be just
  // "Done".
  await viewer.getByLabel('Markdown').fill('# Done <img src onerror=alert(1)>');
  await viewer.getByLabel('Preview').getByRole('heading', { name: 'Done' }).waitFor();
  // The text is not saved yet, so Escape must leave the editor open; the next steps still use its
  // "Save".
  await page.keyboard.press('Escape');

  world.sandbox.steering.fail('POST file/<id>/markdown', 500, { message: 'The disk is full.' });
  await viewer.getByRole('button', { name: 'Save' }).click();
  await viewer.getByText('The disk is full.').waitFor();
  // A second try with the same text, which the failure must not have thrown away.
  await viewer.getByRole('button', { name: 'Save' }).click();
  await viewer.getByText('Saved').waitFor();
  // Leaves the entry and comes back, so that what is shown no longer comes from the open editor.
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('ArrowRight');
  await viewer.getByRole('heading', { name: 'Done' }).waitFor();
});

test('a link gets another address, and a file is saved under its name', async () => {
  await open('Staging site');
  await viewer.getByRole('button', { name: 'Edit URL' }).click();
  const url = page.getByLabel('URL', { exact: true });
  await url.fill('https://beta.trails.kestrel.example');
  // As in the description, the arrow belongs to the field. If it moved the viewer, the frame
  // awaited below would not be there.
  await url.press('ArrowRight');
  await url.press('Enter');
  await page.getByText('Resource updated successfully').waitFor();
  await viewer.locator('iframe[src="https://beta.trails.kestrel.example"]').waitFor();

  await page.keyboard.press('Escape');
  await open('pin-colours.png');
  // The download may begin at once, so the wait is set up before the click.
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    viewer.getByRole('button', { name: 'Download' }).click(),
  ]);
  expect(download.suggestedFilename()).toBe('pin-colours.png');
});
