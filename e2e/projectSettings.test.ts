import { afterEach, beforeEach, expect, test } from 'vitest';
import { projectId } from '#sandbox/demoIds.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('the tags of a project are sorted by pointer and by keyboard; Escape puts one back and closes nothing', async () => {
  const page = await world.open('/login');
  await signIn(page);
  await page.goto(`/projects?id=${projectId(1)}&edit=true`);
  await page.getByRole('tab', { name: 'Settings' }).click();
  const tags = page.getByRole('list', { name: 'Tags' }).getByRole('listitem');
  const titles = () => tags.allInnerTexts();
  const stored = () => {
    const rows = world.sandbox.records.tags.filter(({ project_id }) => project_id === projectId(1));
    return rows.toSorted((one, other) => one.order! - other.order!).map(({ title }) => title);
  };
  await expect.poll(titles).toEqual(['Frontend', 'Map', 'Content']);

  const said = page.getByRole('status');
  const heard = (text: string) => said.filter({ hasText: text }).waitFor({ state: 'attached' });
  const place = (await tags.last().boundingBox())!;
  await tags.first().hover();
  await page.mouse.down();
  await page.mouse.move(place.x + 50, place.y, { steps: 5 });
  await heard('Frontend: 3 of 3.');
  await page.mouse.up();
  await expect.poll(titles).toEqual(['Map', 'Content', 'Frontend']);
  await expect.poll(stored).toEqual(['Map', 'Content', 'Frontend']);

  const press = async (key: string, answer: string) => {
    await page.keyboard.press(key);
    await heard(answer);
  };
  await page.getByRole('button', { name: 'Move Frontend' }).focus();
  await press('Space', 'Frontend: 3 of 3.');
  await press('ArrowUp', 'Frontend: 2 of 3.');
  await press('Escape', 'Frontend is back at its place.');
  expect(await titles()).toEqual(['Map', 'Content', 'Frontend']);
  await press('Space', 'Frontend: 3 of 3.');
  await press('ArrowUp', 'Frontend: 2 of 3.');
  await press('Enter', 'Dropped Frontend.');
  await expect.poll(stored).toEqual(['Map', 'Frontend', 'Content']);
  expect(world.complaints).toEqual([]);
});
