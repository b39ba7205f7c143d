import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { projectId, who } from '#sandbox/demoIds.ts';
import { readMemory } from '#testing/readMemory.ts';
import { openVault, openWorld, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

async function openProject(page: Page, user: number, project: string): Promise<void> {
  await openVault(page, user);
  await page.getByRole('combobox', { name: 'Project' }).click();
  await page.getByRole('option', { name: project }).click();
}
const press = (page: Page, name: string) => page.getByRole('button', { name }).click();
const fill = (page: Page, field: string, text: string) => page.getByPlaceholder(field, { exact: true }).fill(text);
const shared = (page: Page) => page.getByRole('list', { name: 'Shared items' });

test('two people set up the same vault, and both change one login of it', async () => {
  const { records, steering } = world.sandbox;
  const elsewhere = await world.context.browser()!.newContext({ baseURL: world.sandbox.url });
  const [mara, priya] = [await world.open('/login'), await elsewhere.newPage()];
  await priya.goto('/login');
  await openProject(mara, 1, 'Newsletter');
  await openProject(priya, 2, 'Newsletter');
  await priya.getByText('No vault has been set up for this project yet.').waitFor();
  steering.fail('POST vault/<vaultId>/bootstrap', 422);
  await press(mara, 'Set up vault for this project');
  await mara.getByText('Could not set up the vault').waitFor();
  await press(mara, 'Set up vault for this project');
  await mara.getByText('Shared vault access with 1 teammate(s)').waitFor();
  await fill(mara, 'Name / label', '邮件 sender');
  await fill(mara, 'Password', 'Larch!Quay-31');
  await press(mara, 'Add item');
  await shared(mara).getByText('邮件 sender').waitFor();
  await press(priya, 'Set up vault for this project');
  await priya.getByText('This vault was already initialized by somebody else.').waitFor();

  await press(priya, 'Edit: 邮件 sender');
  await press(mara, 'Edit: 邮件 sender');
  await fill(priya, 'Password', 'Larch!Quay-32');
  await press(priya, 'Update item');
  await priya.getByText('Item updated').waitFor();
  await fill(mara, 'Username', 'news');
  await press(mara, 'Update item');
  await mara.getByText('Somebody else has changed this item.').waitFor();
  await press(mara, 'Update item');
  await shared(mara).getByText('news').waitFor();
  await shared(mara).getByRole('button', { name: 'Show password' }).click();
  await shared(mara).getByText('Larch!Quay-32').waitFor();
  expect(JSON.stringify([records, steering.requests])).not.toMatch(/Larch!|邮件/);
  await elsewhere.close();
});

test('what was done though its answer was lost is told as done; who leaves the project sees nothing more', async () => {
  const { records, steering } = world.sandbox;
  const page = await world.open('/login');
  records.personalVaultItems.push({ ...records.personalVaultItems[0]!, id: 9, blob_iv: 'broken' });
  await openProject(page, 1, 'Trail finder');
  steering.loseAnswer('POST vault/<vaultId>/grant-access');
  await press(page, 'Grant');
  await page.getByText('Access granted to June Ramos').waitFor();
  steering.loseAnswer('POST vault/<vaultId>/items/<id>/promote');
  await press(page, 'Promote to shared: My account on the hut forum');
  await page.getByText('Everybody in Trail finder will read it.').waitFor();
  await page.getByRole('button', { name: 'Promote', exact: true }).click();
  await page.getByText('Promoted to shared', { exact: true }).waitFor();
  steering.loseAnswer('DELETE vault/<vaultId>/items/<id>');
  await press(page, 'Delete: My account on the hut forum');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await page.getByText('Item deleted').waitFor();
  expect([records.vaultItems.length, records.personalVaultItems.length]).toEqual([2, 1]);

  await press(page, 'Edit: Map tiles, admin');
  await fill(page, 'Notes', 'Mine');
  records.projectUsers = records.projectUsers.filter(
    (link) => link.project_id !== projectId(1) || link.company_user_id !== who.mara,
  );
  await press(page, 'Update item');
  await page.getByText('Only people who are in this project can use its vault.').waitFor();
  expect(await page.locator('body').innerText()).not.toContain('Map tiles');
  expect(await page.getByPlaceholder('Notes').count()).toBe(0);
  expect((await readMemory(page)).includes('Cairn-Heron-47-Slate')).toBe(false);
});
