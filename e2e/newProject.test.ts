import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, PASSWORD, signIn, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('a project with a new client, people, a file and a login is there once, whatever answer gets lost', async () => {
  const { records, steering } = world.sandbox;
  const page = await world.open('/login');
  await signIn(page);
  await page.goto('/projects');
  const { keyboard } = page;
  const dialog = page.getByRole('dialog', { name: 'Add Project' });
  const open = () => page.getByRole('button', { name: 'Add project' }).click();

  await open();
  await dialog.getByRole('textbox', { name: 'Name' }).fill('Harbour guide');
  await dialog.getByRole('combobox', { name: 'Client' }).click();
  await page.getByPlaceholder('Search clients...').waitFor();
  await keyboard.type('Harbour Trust');
  steering.loseAnswer('POST clients');
  await keyboard.press('Enter');
  await page.getByText('The client was not created.').waitFor();
  await dialog.getByRole('combobox', { name: 'Client' }).click();
  await page.getByRole('option', { name: 'Harbour Trust' }).click(); // the server has told of it
  await dialog.getByRole('combobox', { name: 'Client' }).getByText('Harbour Trust').waitFor();
  await dialog.getByRole('textbox', { name: 'Description' }).fill('All about ');
  await keyboard.type('@the');
  await page.getByRole('option', { name: 'Theo Okafor' }).click();
  const choosing = page.waitForEvent('filechooser');
  await dialog.getByRole('button', { name: /click to select files/ }).click();
  const file = { name: 'pier.txt', mimeType: 'text/plain', buffer: Buffer.from('12 m') };
  steering.delay('POST upload', 500); // "Create" waits for it
  await (await choosing).setFiles(file);

  steering.loseAnswer('POST projects');
  await dialog.getByRole('button', { name: 'Create' }).click();
  await dialog.getByText('Failed to create a new project').waitFor();
  await page.reload();
  await open();
  await dialog.getByText('What you typed is back.').waitFor();
  await dialog.getByRole('textbox', { name: 'Estimate' }).fill('40 h');
  await dialog.getByRole('button', { name: 'Create' }).click();
  await dialog.waitFor({ state: 'detached' });

  const made = records.projects.filter(({ name }) => name === 'Harbour guide');
  expect(made).toMatchObject([{ estimate: '40 h' }]);
  expect(records.clients.filter(({ name }) => name === 'Harbour Trust')).toMatchObject([{ id: made[0]!.client_id }]);
  expect(records.projectResources.filter(({ project_id }) => project_id === made[0]!.id)).toMatchObject([
    { name: 'pier.txt' },
  ]);

  await page.getByRole('button', { name: 'Harbour Trust - Harbour guide' }).click();
  await page.getByRole('tab', { name: /Resources/ }).click();
  await page.getByRole('button', { name: 'Add link' }).click();
  await keyboard.type('harbour.example/admin');
  await keyboard.press('Enter');
  await page.getByRole('button', { name: 'Unlock Vault' }).click();
  await page.getByLabel('Vault Password', { exact: true }).fill(PASSWORD);
  await keyboard.press('Enter');
  await page.getByRole('button', { name: 'Set up vault' }).click();
  await page.getByRole('button', { name: 'Add Login' }).click();
  await keyboard.type('Editor');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByText('Shared login saved').waitFor();
  expect(records.resourceVaults.at(-1)!.vault_logins).toMatchObject([{ label: 'Editor' }]);
});
