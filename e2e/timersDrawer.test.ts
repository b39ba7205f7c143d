import { afterEach, beforeEach, expect, test } from 'vitest';
import { serverTime } from '#sandbox/clock.ts';
import { who } from '#sandbox/demo/ids.ts';
import { newTimer } from '#sandbox/demo/timers.ts';
import { openWorld, signIn, type World } from './world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

const START = 'POST timer/start-project-timer';

test('the keyboard starts one timer, even before the drawer has been loaded', async () => {
  const { sandbox, context } = world;
  let letThrough = () => {};
  const isWanted = new Promise<void>((resolve) => (letThrough = resolve));
  await context.route(/\/TimersDrawer-[^/]*\.js$/, (route) => isWanted.then(() => route.continue()));
  const page = await world.open('/login');
  await signIn(page);
  await page.getByRole('button', { name: 'Timer', exact: true }).waitFor();
  await page.keyboard.press('Control+Shift+Enter');
  await expect.poll(() => sandbox.steering.received(START).map(({ status }) => status)).toEqual([200]);
  letThrough();

  const started = sandbox.records.timers.at(-1)!;
  expect(started).toMatchObject({ status: 'running', task_id: null, project_id: null });
  await page.getByRole('article', { name: `Timer ${started.id}` }).waitFor();
  expect(sandbox.steering.received(START)).toHaveLength(1);
  expect(world.complaints).toEqual([]);
});

test('of a day with 200 timers only the cards in view are drawn, and the one that is written in', async () => {
  const { records } = world.sandbox;
  const now = serverTime(new Date());
  records.timers = Array.from({ length: 200 }, (_, at) => newTimer(at + 1, who.mara, now));
  const page = await world.open('/login');
  await signIn(page);
  await page.getByRole('button', { name: 'Timer', exact: true }).click();
  const cards = page.getByRole('list', { name: 'Timers' }).getByRole('listitem');
  const note = cards.first().getByRole('textbox', { name: 'Note' });
  await note.pressSequentially('Called the ferry');

  await cards.last().hover();
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 5000);
      return cards.last().getAttribute('aria-posinset');
    })
    .toBe('200');
  expect(await cards.count()).toBeLessThan(20);
  await page.keyboard.type(' company');
  expect(await note.inputValue()).toBe('Called the ferry company');
  expect(world.complaints).toEqual([]);
});
