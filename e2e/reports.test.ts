import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, type World } from './world.ts';

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.open('/gallery/report-filters?start=2024-05-01&end=2024-05-31');
});
afterEach(() => world.close());

test('a report hears of a typed day when it is whole, and of none when it is left half done', async () => {
  const start = page.locator('#start_date');
  const question = page.locator('#report-filters code');
  await start.focus();
  const asked = await question.evaluateHandle((code) => {
    const texts: (string | null)[] = [];
    new MutationObserver(() => texts.push(code.textContent)).observe(code, { subtree: true, characterData: true });
    return texts;
  });
  await page.keyboard.type('06152023'); // month, day, year
  await expect.poll(() => question.textContent()).toContain('"start":"2023-06-15"');
  expect(await start.inputValue()).toBe('2023-06-15');
  expect((await asked.jsonValue()).join()).not.toContain('"0'); // no year of which only some digits were typed

  await page.keyboard.press('Backspace');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.getByText('Start Date is invalid.').waitFor();
  expect(new URL(page.url()).searchParams.get('start')).toBe('2023-06-15');

  const isHalfDone = () => start.evaluate((field: HTMLInputElement) => field.validity.badInput);
  expect(await isHalfDone()).toBe(true);
  await page.getByLabel('Anytime').click();
  expect(await isHalfDone()).toBe(false);
});

test('the tooltip of a bar shows the lines of its text, and nothing that could run', async () => {
  await page.goto('/gallery/small-charts');
  await page.getByRole('img', { name: 'Priya Nair, Unpaid: $480.00' }).hover();
  const tooltip = page.getByRole('tooltip');
  expect(await tooltip.locator('div').innerHTML()).toBe('Priya Nair<br>Unpaid: $480.00');
  expect(world.complaints).toEqual([]);
});
