/*
 * Uploads files through a card of the gallery, once by dropping and once by the file chooser,
 * while the sandbox refuses the first upload. The failed file has to stay in the form while
 * another one succeeds, and a retry must send its full content. The statuses the sandbox recorded
 * tell the attempts apart.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';

const UPLOAD = 'POST /tallowmere-api-socket-server/upload';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('a dropped file whose upload fails waits until it is tried again, and reaches the server whole', async () => {
  const page = await world.open('/gallery/files');
  const form = page.locator('#files .tlm-card').first();
  const received = () => world.sandbox.steering.received(UPLOAD).map(({ status }) => status);
  await form.waitFor();
  world.sandbox.steering.fail(UPLOAD, 500);

  // A drop needs a DataTransfer made inside the page; the handle lets several events share the
  // same one.
  const dataTransfer = await page.evaluateHandle(() => {
    const data = new DataTransfer();
    data.items.add(new File(['Bring the map'], 'notes.txt', { type: 'text/plain' }));
    return data;
  });
  await form.dispatchEvent('dragenter', { dataTransfer });
  await form.hover(); // the files were dragged past
  await form.getByText('Drop files to upload').waitFor({ state: 'detached' });
  await form.dispatchEvent('dragenter', { dataTransfer });
  await form.getByText('Drop files to upload').dispatchEvent('drop', { dataTransfer });
  await form.getByText("notes.txt couldn't be uploaded.").waitFor();

  // Awaited only after the key press, but registered before it, since the chooser opens at once.
  const chooser = page.waitForEvent('filechooser');
  await form.getByRole('button', { name: /click to select files/ }).press('Enter');
  await (await chooser).setFiles({ name: 'plan.csv', mimeType: 'text/csv', buffer: Buffer.from('1,2') });
  await form.getByRole('button', { name: 'Remove plan.csv' }).waitFor(); // it is stored
  // The drop got 500 and plan.csv 200, so nothing was retried by itself.
  expect(received()).toEqual([500, 200]);

  const answer = page.waitForResponse(/\/upload$/);
  await form.getByRole('button', { name: 'Try again' }).click();
  const [stored] = await (await answer).json();
  // Read back from the server, because the page could show success for an empty file.
  expect(await (await fetch(`${world.sandbox.url}/files/${stored.file_path}`)).text()).toBe('Bring the map');
  await form.getByText('Failed').waitFor({ state: 'detached' });

  await form.getByRole('button', { name: 'notes.txt', exact: true }).click();
  await page.getByRole('dialog').getByText('notes.txt').first().waitFor();
});
