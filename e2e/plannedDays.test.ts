import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { who } from '#sandbox/demoIds.ts';
import { change } from '#sandbox/rows.ts';
import { openWorld, signIn } from '#testing/world.ts';

const TASK = 'Keyboard path through the pins';
const MINUTE = 60_000;

test('Tokyo and New York plan the same days, each with its own today, also when that has 25 hours', async () => {
  let ahead = Date.parse('2026-11-01T03:50:00Z') - Date.now(); // on the last minutes of October 31 in New York
  const clock = { now: () => new Date(Date.now() + ahead) };
  const world = await openWorld({ clock, zone: 'Asia/Tokyo' });
  onTestFinished(world.close);
  const { records, url } = world.sandbox;
  const priya = records.companyUsers.find(({ id }) => id === who.priya)!;
  change(records.companyUsers, priya, { timezone: 'America/New_York' });
  records.planBlocks.push({ company_user_id: who.priya, date: '2026-11-01', taskId: null, startMin: 570, endMin: 660 });
  const elsewhere = await world.context.browser()!.newContext({ baseURL: url, timezoneId: 'America/New_York' });
  onTestFinished(() => elsewhere.close());

  const openPlanner = async (page: Page, user: number) => {
    await page.clock.install({ time: clock.now() });
    await page.goto('/login');
    await signIn(page, user);
    await page.evaluate(() => localStorage.setItem('mt_bucket', 'all'));
    await page.goto('/my-tasks');
    await card(page).waitFor();
  };
  const card = (page: Page) =>
    page.getByRole('region', { name: 'Unplanned work' }).locator('.plan-card', { hasText: TASK });
  const daysOf = (page: Page) => page.locator('.plan-tile b').allTextContents();

  const tokyo = await world.context.newPage();
  await openPlanner(tokyo, 1);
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
    ahead += minutes * MINUTE;
    await york.clock.fastForward(minutes * MINUTE); // as in sleep
    await york.clock.runFor(2000);
  };
  await today('Oct 31');
  await pass(20);
  await today('Nov 1');
  await york.getByText('9:30 AM – 11:00 AM').waitFor();
  expect(await daysOf(york)).toEqual(Array.from({ length: 14 }, (_, at) => String(at + 1)));
  await pass(24 * 60 + 30);
  await today('Nov 1');
  await pass(30);
  await today('Nov 2');
  expect(await daysOf(york)).toEqual(Array.from({ length: 14 }, (_, at) => String(at + 2)));
  expect(world.complaints).toEqual([]);
});
