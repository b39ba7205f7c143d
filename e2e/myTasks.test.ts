import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('all tasks stay sorted, searched and folded through a reload; the planner has the whole day, and Back leaves', async () => {
  const page = await world.open('/login');
  await signIn(page);
  await page.getByRole('link', { name: 'My Tasks', exact: true }).click();
  await page.getByRole('tab', { name: 'All Tasks' }).click();
  await page.getByLabel('Sort By:').selectOption('Priority');
  await page.getByRole('textbox', { name: 'Search tasks' }).fill('photos'); // while the page still draws the new order
  const section = (name: string) => page.getByRole('button', { name: new RegExp(`^${name} \\(`) });
  const titles = () => page.locator('[data-task-title]').allTextContents();
  await expect.poll(async () => (await titles()).every((title) => title.includes('photos'))).toBe(true);
  await section('In Progress').click();
  await expect.poll(() => new URL(page.url()).search).toContain('ip_collapsed=1');
  await expect.poll(() => section('In Progress').getAttribute('aria-expanded')).toBe('false'); // and its rows are gone
  const [address, shown] = [page.url(), await titles()];
  expect(address).toContain('sort=sort-priority&client_status=active&search=photos');

  await page.reload();
  await expect.poll(titles).toEqual(shown);
  expect([page.url(), await section('In Progress').getAttribute('aria-expanded')]).toEqual([address, 'false']);

  await page.getByRole('tab', { name: 'Planner' }).click();
  await page.getByText('Rebuild the trail-finder map with clustered pins').first().waitFor();
  await page.goBack();
  await page.waitForURL('**/home');
  expect(world.complaints).toEqual([]);
});
