/*
 * Signs two people in, in separate browser contexts, and lets them edit the same text so that the
 * later save meets a version it didn't start from. Each case waits for the "Two versions" region
 * on Theo's page, chooses there, and compares the sandbox records with the expected result. Mara's
 * save has to be finished before Theo's is sent, since he is the one who is asked.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { projectId, taskId } from '#sandbox/demoIds.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

const ID = taskId(7);

let world: World;
let mara: Page;
let theo: Page;
beforeEach(async () => {
  world = await openWorld();
  // A context has its own cookies and storage. A second page in the world's context would share
  // Mara's sign-in and the texts kept in her browser.
  const elsewhere = await world.context.browser()!.newContext({ baseURL: world.sandbox.url, reducedMotion: 'reduce' });
  [mara, theo] = [await world.open('/login'), await elsewhere.newPage()];
  await theo.setViewportSize({ width: 1440, height: 900 });
  await theo.goto('/login');
  await Promise.all([signIn(mara), signIn(theo, 4)]);
});
// Theo's context was made beside the world's own, so it is closed here by itself, before the world
// goes.
afterEach(async () => {
  await theo.context().close();
  await world.close();
});

const press = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true }).click();
const versions = (name: string) => theo.getByRole('region', { name: `Two versions of the ${name}` });

test('two people write the title, the note and the description of one task, and see what the other wrote', async () => {
  // Looked up anew at each call, so that a poll sees the current row even if the server has put
  // another object in its place.
  const task = () => world.sandbox.records.tasks.find(({ id }) => id === ID)!;
  const field = (page: Page, name: string) => page.getByRole('dialog').getByRole('textbox', { name, exact: true });
  const description = (page: Page) => page.locator('#task-section-details [contenteditable=true]');

  // In a row, where nothing tells of it: the task opens.
  await theo.goto(`/projects?id=${projectId(1)}`);
  await theo.getByRole('textbox', { name: `Note: ${task().title}` }).fill('Theo asks Kim');
  // Writes straight into the server's row, so Theo's page still holds the old note when Tab leaves
  // the field and saves it.
  Object.assign(task(), { note: 'Mara asks Sam' });
  await theo.keyboard.press('Tab');
  await press(versions('note'), 'Keep both');
  // "Keep both" puts the stored text first and one's own after it, with an empty line between:
  // "Mara asks Sam", then "Theo asks Kim".
  await expect.poll(() => task().note).toBe('Mara asks Sam\n\nTheo asks Kim');

  await mara.goto(`/home?task_id=${ID}`);
  await field(theo, 'Title').fill('Named by Theo');
  await field(mara, 'Title').fill('Named by Mara');
  await mara.keyboard.press('Enter');
  await versions('title').waitFor();
  // Loading the page anew must not lose the conflict: Theo's unsent title and the question about
  // it come back, while the server keeps Mara's title until he has chosen.
  await theo.goto(`/home?task_id=${ID}`);
  await versions('title').getByText('Named by Mara').waitFor();
  expect(task().title).toBe('Named by Mara');
  await versions('title').getByRole('button', { name: 'Keep mine' }).press('Enter');
  await expect.poll(() => task().title).toBe('Named by Theo');

  await description(theo).fill('By Theo');
  await description(mara).fill('By Mara');
  await press(mara, 'Save');
  await versions('description').waitFor();
  await field(theo, 'Title').fill('Named again by Theo');
  // Changed without a word to the page, so this second conflict shows up only when Enter sends
  // Theo's title. The one about the description is still open then.
  Object.assign(task(), { title: 'Named elsewhere' });
  await theo.keyboard.press('Enter');
  await versions('title').waitFor();
  await theo.setViewportSize({ width: 390, height: 800 });
  // On a phone, two conflicts leave room for the task.
  await expect.poll(async () => (await description(theo).boundingBox())!.y).toBeLessThan(700);
  await theo.setViewportSize({ width: 1440, height: 900 });
  await press(versions('title'), 'Keep mine');
  await press(versions('description'), 'Keep both');
  // Choosing "Keep both" only fills the editor for the description; it is stored by Save. The
  // titles need no such step.
  await press(theo, 'Save');
  await expect.poll(() => task().detail).toBe('<p>By Mara</p><p>By Theo</p>');
  await theo.keyboard.press('Escape'); // nothing is left to ask about
  await description(theo).waitFor({ state: 'detached' });
});

test("two people write a project's note and a Markdown file, and see what the other wrote", async () => {
  const openNote = async (page: Page) => {
    await page.goto(`/projects?id=${projectId(1)}&edit=true`);
    await page.getByRole('tab', { name: /Resources/ }).click();
    await press(page, 'Edit note: Words we use');
  };
  const dialog = (page: Page) => page.getByRole('dialog', { name: 'Edit note' });
  const body = (page: Page) => dialog(page).locator('[contenteditable=true]');
  // Both editors are open before either saves, so both start from the same text.
  await Promise.all([mara, theo].map(openNote));
  await body(theo).fill('By Theo');
  await body(mara).fill('By Mara');
  await press(dialog(mara), 'Save');
  // The editor closes once the note is saved. Without this wait Theo's save could arrive first,
  // and Mara would be the one to be asked.
  await body(mara).waitFor({ state: 'detached' });
  await press(dialog(theo), 'Save');
  await press(versions('note'), 'Keep both');
  // After the choice the dialog stays open with the joined text, which a second Save sends.
  await press(dialog(theo), 'Save');
  await body(theo).waitFor({ state: 'detached' });
  const note = world.sandbox.records.projectResources.find(({ id }) => id === 2)!;
  expect(note.body).toBe('<p>By Mara</p><p>By Theo</p>');

  const openFile = async (page: Page) => {
    await page.goto('/gallery/resource-viewer');
    await page.locator('#resource-viewer').getByRole('button', { name: 'launch-checklist.md' }).click();
  };
  for (const page of [mara, theo]) {
    await openFile(page);
    await press(page.getByRole('dialog'), 'Edit');
  }
  await theo.getByLabel('Markdown').fill('By Theo');
  await mara.getByLabel('Markdown').fill('By Mara');
  await press(mara, 'Save');
  await mara.getByText('Saved', { exact: true }).waitFor();
  await press(theo, 'Save');
  await versions('file').waitFor();
  // Opens the file from a fresh page load: the unsaved text and its conflict have to be there
  // again without pressing Edit or typing.
  await openFile(theo);
  await press(versions('file'), 'Keep both');
  await press(theo, 'Save');
  await theo.getByText('Saved', { exact: true }).waitFor();
  // Read from the rendered file, where the two texts have to be separate elements, with the one
  // saved first on top.
  expect(await theo.getByRole('dialog').getByText('By ').allInnerTexts()).toEqual(['By Mara', 'By Theo']);
  expect(world.complaints).toEqual([]);
});
