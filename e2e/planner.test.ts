/*
 * Drives the planner on /my-tasks in a browser, against a sandbox server whose records the tests
 * also read and change directly. One world and one signed-in page are opened once and shared by
 * the three tests, which run in order, so what one has planned, and how far it has moved the
 * clock, is still there for the next. Each test acts by pointer or key and then polls the page or
 * the records, since saving and redrawing take time. Each ends by asking that the world has
 * collected no complaints.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';

let world: World;
let page: Page;
/** Milliseconds by which the server is ahead of this machine. Pages go by its clock: it is seven, and nothing has begun. */
let ahead = new Date().setUTCHours(7, 0, 0, 0) - Date.now();
beforeAll(async () => {
  // The function reads `ahead` at each call, so a test moves the server's time by assigning the
  // variable. At 15:30 UTC on this machine `ahead` starts as -30,600,000, the server says 07:00,
  // and its time runs on from there.
  world = await openWorld({ clock: { now: () => new Date(Date.now() + ahead) }, zone: 'UTC' });
  page = await world.signIn();
});
afterAll(() => world.close());

const day = (name: string) => page.getByRole('region', { name: new RegExp(`^${name}, `) });
/**
 * Reads what is drawn at this moment and waits for nothing, so callers poll it wherever a change
 * is still on its way.
 */
const titles = (name: string) => day(name).locator('.plan-card-name').allTextContents();

/** The browser's own drag: from the title of a card to the middle of something else, or so many pixels below it. */
async function drag(card: Locator, to: Locator, below = 0): Promise<void> {
  await card.scrollIntoViewIfNeeded();
  await to.scrollIntoViewIfNeeded();
  // Both boxes are measured after both scrolls: they are relative to the window, and the second
  // scroll can move what the first brought into view. An element that isn't drawn has no box, and
  // the drag then fails here.
  const [start, end] = [(await card.boundingBox())!, (await to.boundingBox())!];
  await page.mouse.move(start.x + 30, start.y + start.height - 10);
  await page.mouse.down();
  // The browser begins a drag only once the pointer has moved a little with the button down. This
  // short move does that while still at the card; the long one then passes over the target in
  // several steps.
  await page.mouse.move(start.x + 40, start.y + start.height, { steps: 3 });
  await page.mouse.move(end.x + end.width / 2, end.y + end.height / 2 + below, { steps: 5 });
  await page.mouse.up();
}

test('a task goes from the pool to a day by pointer, and on to its place by keyboard; a reload shows the same week', async () => {
  await page.goto('/my-tasks');
  await page.getByRole('button', { name: 'Week', exact: true }).click();
  await page.getByRole('button', { name: /^All/ }).click();
  const card = page.getByRole('region', { name: 'Unplanned work' }).locator('.plan-card').first();
  const title = (await card.locator('.plan-card-name').textContent())!;
  // Taken before the drag, as the order to which the new title is added.
  const planned = await titles('Tomorrow');

  await drag(card, day('Tomorrow').locator('.plan-day'));
  await expect.poll(() => titles('Tomorrow')).toEqual([...planned, title]);

  const menu = page.getByRole('button', { name: `Move: ${title}` });
  await menu.press('Enter');
  await page.getByRole('menuitem', { name: 'Up' }).press('Enter');
  // With A and B planned, the drop gives A, B, T, and one step up gives A, T, B: all but the last,
  // then the title, then the last.
  const expected = [...planned.slice(0, -1), title, ...planned.slice(-1)];
  await expect.poll(() => titles('Tomorrow')).toEqual(expected);
  // The focus has to be on the moved task, so that somebody at the keyboard can go on from there.
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe(title);

  await page.reload();
  await expect.poll(() => titles('Tomorrow')).toEqual(expected);
  expect(world.complaints).toEqual([]);
});

test('a promise and five tasks find their days, and the timer starts when the reminder comes; the open drawer follows', async () => {
  await page.goto('/my-tasks');
  await page.getByRole('button', { name: 'Today', exact: true }).first().click();
  const planned = page.getByRole('complementary', { name: 'Today' }).getByRole('list', { name: 'Planned' });
  /** Today as the planner has it, once the drawer says the same. */
  const today = async () => {
    // The planner is read first and the drawer is held against it. The count comes before the
    // titles, as a surplus entry in the drawer would otherwise go unnoticed; then each place must
    // have the title that the planner has there.
    const shown = await titles('Today');
    await expect.poll(() => planned.locator('li').count()).toBe(shown.length);
    for (const [at, title] of shown.entries()) await planned.locator('li').nth(at).getByText(title).waitFor();
    return shown;
  };

  await page.getByRole('button', { name: 'Commitment', exact: true }).click();
  const PROMISE = 'Show Theo Okafor the week';
  await page.keyboard.type('Show @the');
  await page.keyboard.press('Enter');
  await page.keyboard.type(' the week');
  await page.keyboard.press('Enter');
  await expect.poll(() => titles('Today')).toContain(PROMISE);
  await page.getByRole('button', { name: 'Commitment', exact: true }).click();
  await today();

  await page.getByRole('button', { name: 'Week', exact: true }).click();
  await page.getByRole('button', { name: /^All/ }).click();
  const pool = page.getByRole('region', { name: 'Unplanned work' }).locator('.plan-card');
  // Its timer starts without a question: no contract limits it.
  const first = 'Describe the open position';
  const moved: string[] = [];
  for (const name of ['Today', 'Today', 'Today', 'Tomorrow', 'Tomorrow']) {
    const card = moved.length === 0 ? pool.filter({ hasText: first }) : pool.first();
    // Read before the drag: a locator looks anew at each use, and once the card has left the pool
    // it would find another.
    const title = (await card.locator('.plan-card-name').textContent())!;
    await drag(card, day(name).locator('.plan-day > p, .plan-day > button').last());
    // The next round takes whatever card is first in the pool, so this one must have arrived
    // before that is asked.
    await expect.poll(() => titles(name)).toContain(title);
    moved.push(title);
  }
  const promise = day('Today').locator('.plan-card', { hasText: PROMISE });
  await drag(promise, day('Tomorrow').locator('.plan-day > button').last());
  // Tomorrow still has the tasks of the test before, so only the presence of these is asked, in no
  // order. The first three of `moved` went to today, the other two to tomorrow.
  await expect.poll(() => titles('Tomorrow')).toEqual(expect.arrayContaining([PROMISE, ...moved.slice(3)]));
  expect(await today()).toEqual(expect.arrayContaining(moved.slice(0, 3)));

  await drag(day('Today').locator('.plan-card', { hasText: first }), day('Today').locator('.plan-card').first());
  await expect.poll(async () => (await titles('Today'))[0]).toBe(first);
  // The order that must outlast the time block, the timer and the reload below.
  const ordered = await today();

  await page.getByRole('button', { name: 'Day', exact: true }).click();
  const hours = page.getByRole('region', { name: 'Day schedule' });
  await drag(day('Today').locator('.plan-card').first(), hours.getByText('7 AM', { exact: true }), 30);
  const block = hours.getByRole('list', { name: 'Time blocks' }).getByRole('listitem').filter({ hasText: first });
  const { records } = world.sandbox;
  // Looks up the last block at each call, so that polls see a new or changed one. One made from a
  // task has a task's id and no label.
  const blocked = () => records.planBlocks.at(-1)!;
  await expect.poll(() => blocked().label).toBeUndefined();
  const now = await page.evaluate(() => (Date.now() - new Date().setHours(0, 0, 0, 0)) / 1000);
  // Replaces the old lead and isn't added to it, as `now` is counted from midnight by the
  // browser's own Date. For a block at minute 420 and a Date of 15:30:00 this gives (25,205 -
  // 55,800) * 1000 = -30,595,000: the server says 07:00:05, five seconds into the block.
  ahead = (blocked().startMin * 60 + 5 - now) * 1000; // which pages hear with the next answer
  // The pointer takes hold 10 pixels above the lower end of the block and lets go 36 below the
  // middle of its edge, which makes it an hour long. Saving that also fetches the answer that
  // carries the new time, and so the reminder.
  await drag(block, block.locator('.tlm-block-edge'), 36);
  await expect.poll(() => blocked().endMin - blocked().startMin).toBe(60);
  await page.getByRole('dialog', { name: "It's time" }).getByRole('button', { name: 'Start timer' }).click();
  await expect
    .poll(() => records.timers.filter(({ status }) => status === 'running').map(({ task_id }) => task_id))
    .toContain(blocked().taskId);
  expect(await today()).toEqual(ordered);

  await page.reload();
  await expect.poll(() => titles('Today')).toEqual(ordered);
  await block.waitFor();
  expect(world.complaints).toEqual([]);
});

test('a planner that was left open takes over what was planned elsewhere, and loads no list anew for it', async () => {
  const { records, steering } = world.sandbox;
  const me = records.companyUsers.find(({ user_id }) => user_id === 1)!.id;
  const hours = page.getByRole('region', { name: 'Day schedule' }).getByRole('list', { name: 'Time blocks' });
  // The Swedish form of a date is year-month-day, as in 2031-05-04, which is how plans and blocks
  // are keyed. It is asked of the page, whose day counts here.
  const today = await page.evaluate(() => new Date().toLocaleDateString('sv'));
  const block = { company_user_id: me, date: today, taskId: null };
  records.planBlocks = [{ ...block, label: 'Call Theo', startMin: 540, endMin: 600 }];
  const before = steering.requests.length;
  await page.goto('/my-tasks');
  await hours.getByText('Call Theo').waitFor();
  const isLast = ({ url, status }: { readonly url: string; readonly status: number }) =>
    url.includes('status=published') && status === 200;
  // The first load has to be over before anything is changed below, or the changes could arrive
  // with it and the test would show nothing.
  await expect.poll(() => steering.requests.slice(before).some(isLast)).toBe(true);

  // Another machine
  records.planBlocks.push({ ...block, label: 'Dentist', startMin: 660, endMin: 720 });
  const task = { ...records.tasks.find(({ id }) => records.taskUsers.some((row) => row.task_id === id))!, id: 'new' };
  records.tasks.push({ ...task, title: 'Draw the ferry', status: 'open', deleted_at: null });
  records.taskUsers.push({ ...records.taskUsers.find((row) => row.company_user_id === me)!, id: 9999, task_id: 'new' });
  // The plan is exchanged for a new one with the task at the end of today; a day without a plan
  // starts from an empty list.
  const own = records.dayPlans.find((row) => row.company_user_id === me)!;
  records.dayPlans = [
    ...records.dayPlans.filter((row) => row !== own),
    { ...own, plan: { ...own.plan, [today]: [...(own.plan[today] ?? []), { id: 'new' }] } },
  ];

  await hours.getByRole('button', { name: /^Call Theo/ }).click();
  await page.keyboard.type(' and Priya');
  await page.keyboard.press('Enter');
  // Saving one block must leave the other in place, though this page had not yet seen it when the
  // typing began.
  await expect
    .poll(() => records.planBlocks.map(({ label }) => label).sort())
    .toEqual(['Call Theo and Priya', 'Dentist']);
  await hours.getByText('Dentist').waitFor();
  await expect.poll(() => world.sandbox.listening(1)).toBe(1); // until then its lists may have missed something

  const asked = steering.requests.length;
  await page.evaluate(() => {
    // Leaving the window and coming back to it is what makes the page ask for news.
    window.dispatchEvent(new Event('blur'));
    window.dispatchEvent(new Event('focus'));
  });
  await expect.poll(() => titles('Today')).toContain('Draw the ferry');
  const requests = steering.requests.slice(asked).map(({ request }) => request);
  // Of all requests since the return, those for lists or single tasks come down to one: the task
  // that the page didn't know.
  expect(requests.filter((request) => /search|load-only-projects|quick/.test(request))).toEqual([
    'GET tasks/<id>/quick',
  ]);
  expect(world.complaints).toEqual([]);
});
