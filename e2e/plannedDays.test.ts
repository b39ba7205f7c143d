/*
 * Checks that planned work belongs to calendar dates, which are the same for people in different
 * time zones, while each of them has their own today. Two clocks are moved in step: `ahead` shifts
 * the sandbox's, and `page.clock` the one in the browser. If only one moved, page and server would
 * disagree about the date. What is planned in the page is compared with the stored plans and
 * tasks.
 */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { who } from '#sandbox/demoIds.ts';
import { change } from '#sandbox/rows.ts';
import { openWorld, signIn } from '#testing/world.ts';

const TASK = 'Keyboard path through the pins';
const MINUTE = 60_000;

test('Tokyo and New York plan the same days, each with its own today, also when that has 25 hours', async () => {
  // 03:50 UTC is 23:50 on October 31 in New York and already 12:50 on November 1 in Tokyo. As an
  // offset to the real time it lets the clock run on.
  let ahead = Date.parse('2026-11-01T03:50:00Z') - Date.now(); // on the last minutes of October 31 in New York
  const clock = { now: () => new Date(Date.now() + ahead) };
  const world = await openWorld({ clock, zone: 'Asia/Tokyo' });
  onTestFinished(world.close);
  const { records, url } = world.sandbox;
  const priya = records.companyUsers.find(({ id }) => id === who.priya)!;
  change(records.companyUsers, priya, { timezone: 'America/New_York' });
  // Minutes since midnight: 570 is 9:30 and 660 is 11:00, the times expected on the page below.
  records.planBlocks.push({ company_user_id: who.priya, date: '2026-11-01', taskId: null, startMin: 570, endMin: 660 });
  const elsewhere = await world.context.browser()!.newContext({ baseURL: url, timezoneId: 'America/New_York' });
  onTestFinished(() => elsewhere.close());

  const openPlanner = async (page: Page, user: number) => {
    // Installed before the first page loads, so no script there sees the real time.
    await page.clock.install({ time: clock.now() });
    await page.goto('/login');
    await signIn(page, user);
    // Storage belongs to a site, so this has to come after a page of it was opened and before the
    // planner reads it.
    await page.evaluate(() => localStorage.setItem('mt_bucket', 'all'));
    await page.goto('/my-tasks');
    await card(page).waitFor();
  };
  const card = (page: Page) =>
    page.getByRole('region', { name: 'Unplanned work' }).locator('.plan-card', { hasText: TASK });
  const daysOf = (page: Page) => page.locator('.plan-tile b').allTextContents();

  const tokyo = await world.context.newPage();
  await openPlanner(tokyo, 1);
  // Kept from the page in Tokyo, since New York must show the same due date.
  const due = (await card(tokyo).locator('.plan-card-due').textContent())!;
  await card(tokyo).dragTo(tokyo.getByRole('button', { name: /Monday, Nov 2\b/ }));
  const stored = () => records.dayPlans.find((row) => row.company_user_id === who.mara)!.plan['2026-11-02'];
  await expect.poll(() => stored()?.length).toBe(2);

  const york = await elsewhere.newPage();
  await openPlanner(york, 2);
  expect(await card(york).locator('.plan-card-due').textContent()).toBe(due);
  await card(york).getByText('Mara').hover();
  await york.getByText('Mara Lindqvist · Mon, Nov 2').waitFor();

  const today = (date: string) => york.getByRole('region', { name: `Today, ${date}` }).waitFor();
  const pass = async (minutes: number) => {
    // The sandbox's clock goes first, so whatever the page asks for when its timers fire is
    // answered with the new time.
    ahead += minutes * MINUTE;
    // Jumps ahead and fires each due timer at most once, as after a laptop wakes up. The two
    // seconds after that run normally, so the page can notice the new day.
    await york.clock.fastForward(minutes * MINUTE); // as in sleep
    await york.clock.runFor(2000);
  };
  await today('Oct 31');
  // From 23:50 to 00:10, past midnight in New York.
  await pass(20);
  await today('Nov 1');
  await york.getByText('9:30 AM – 11:00 AM').waitFor();
  expect(await daysOf(york)).toEqual(Array.from({ length: 14 }, (_, at) => String(at + 1)));
  // The clocks go back an hour on this day, so 24 and a half hours after 00:10 it is 23:40 and
  // still November 1. Counting a day as 24 hours would end it too early. The next 30 minutes lead
  // to 00:10 on November 2.
  await pass(24 * 60 + 30);
  await today('Nov 1');
  await pass(30);
  await today('Nov 2');
  expect(await daysOf(york)).toEqual(Array.from({ length: 14 }, (_, at) => String(at + 2)));
  expect(world.complaints).toEqual([]);
});

test('who left Tokyo for Los Angeles finds each task on the day on which they left it: planned, slipped or finished', async () => {
  // 07:40 UTC is 23:40 on November 10 in Los Angeles, while Tokyo, the zone given to the world,
  // has November 11.
  let ahead = Date.parse('2026-11-11T07:40:00Z') - Date.now(); // late on November 10 in Los Angeles
  const clock = { now: () => new Date(Date.now() + ahead) };
  const world = await openWorld({ clock, zone: 'Asia/Tokyo' });
  onTestFinished(world.close);
  const { records, url } = world.sandbox;
  const elsewhere = await world.context.browser()!.newContext({ baseURL: url, timezoneId: 'America/Los_Angeles' });
  onTestFinished(() => elsewhere.close());
  const page = await elsewhere.newPage();
  await page.clock.install({ time: clock.now() });
  await page.goto('/login');
  await signIn(page);
  await page.evaluate(() => localStorage.setItem('mt_bucket', 'backlog'));

  const PRICES = 'Price list for the spring catalogue';
  const lane = (name: string) => page.getByRole('region', { name, exact: true }).locator('.plan-card');
  const onDay = (name: string, title: string) => lane(name).filter({ hasText: title }).waitFor();
  const pool = page.getByRole('region', { name: 'Unplanned work' });
  const unplanned = (title: string) => pool.locator('.plan-card', { hasText: title });
  // Gives three things for Mara and one task: the work day in her own row, the dates on which her
  // plan lists the task, and its status. The second is an empty string if no day lists it.
  const ownDay = (title: string) => {
    const { id, status } = records.tasks.find((task) => task.title === title)!;
    const own = records.taskUsers.find((row) => row.task_id === id && row.company_user_id === who.mara)!;
    const { plan } = records.dayPlans.find((row) => row.company_user_id === who.mara)!;
    const planned = Object.keys(plan).filter((day) => plan[day]!.some((entry) => entry.id === id));
    return [own.next_work_day, planned.join(), status];
  };

  await page.goto('/my-tasks?view=board');
  await page.getByRole('button', { name: 'Week', exact: true }).click();
  await unplanned(PRICES).dragTo(lane('Tomorrow, Nov 11').first());
  // Dropping a card on a day sets the work day and also enters the task in the plan of that date.
  await expect.poll(() => ownDay(PRICES)).toEqual(['2026-11-11', '2026-11-11', 'need-info']);
  await unplanned(TASK)
    .getByRole('button', { name: /^Plan for a day/ })
    .press('Enter');
  await page.getByRole('menuitem', { name: 'Tomorrow' }).press('Enter');
  // The menu sets the work day alone, so no date of the plan lists the task.
  await expect.poll(() => ownDay(TASK)).toEqual(['2026-11-11', '', 'need-info']);

  await page.goto('/my-tasks?view=all');
  await page.getByRole('button', { name: `Plan for today: ${PRICES}` }).click();
  // Moving it to today changes the work day and takes the task out of the plan for November 11, or
  // it would appear on two days.
  await expect.poll(() => ownDay(PRICES)).toEqual(['2026-11-10', '', 'need-info']);
  await page.goto('/my-tasks');
  await onDay('Today, Nov 10', PRICES);
  await onDay('Tomorrow, Nov 11', TASK);

  // Half an hour leads from 23:40 to 00:10 on November 11. The task for that date is now today's,
  // and the one left over from the 10th moves to those that slipped.
  ahead += 30 * MINUTE;
  await page.clock.fastForward(30 * MINUTE);
  await page.clock.runFor(2000);
  await onDay('Today, Nov 11', TASK);
  await pool.getByRole('button', { name: /^Slipped/ }).click();
  await unplanned(PRICES).waitFor();

  await page.getByRole('button', { name: 'Focus', exact: true }).click();
  await lane('Today, Nov 11').filter({ hasText: TASK }).getByRole('button', { name: 'Need Info' }).click();
  await page.getByRole('option', { name: 'Completed' }).click();
  await expect.poll(() => ownDay(TASK)[2]).toBe('completed');
  await page.reload();
  // A finished task stays on its day after a reload, because its work day is kept.
  await onDay('Today, Nov 11', TASK);
});
