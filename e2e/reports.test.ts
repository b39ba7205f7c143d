/*
 * Exercises the report pages in a real browser: the filter for days, the tooltip of a chart, a
 * very long table and the layout on a phone. Every test starts in a fresh world on the gallery
 * page of the filters, and those that need another page or a signed-in user go on from there. A
 * fresh world matters because one test replaces all timers.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { serverTime } from '#sandbox/clock.ts';
import { who } from '#sandbox/demoIds.ts';
import { newTimer } from '#sandbox/domains/time/newTimer.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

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
  // The handle refers to an array that lives in the page. The observer goes on adding to it while
  // the test types, and `jsonValue` fetches the whole record afterwards.
  const asked = await question.evaluateHandle((code) => {
    const texts: (string | null)[] = [];
    new MutationObserver(() => texts.push(code.textContent)).observe(code, { subtree: true, characterData: true });
    return texts;
  });
  await page.keyboard.type('06152023'); // month, day, year
  await expect.poll(() => question.textContent()).toContain('"start":"2023-06-15"');
  expect(await start.inputValue()).toBe('2023-06-15');
  // After the first digit of the year, a date field already holds a valid day in the year 0002.
  // Had the report been asked for it, the record would contain a value that begins with "0.
  expect((await asked.jsonValue()).join()).not.toContain('"0'); // no year of which only some digits were typed

  // Backspace empties the part for the year and leaves month and day. The tabs then leave the
  // field, which is when the complaint is due, while the address keeps the last whole day.
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.getByText('Start Date is invalid.').waitFor();
  expect(new URL(page.url()).searchParams.get('start')).toBe('2023-06-15');

  // The value of a half-filled date field reads as empty, just like that of an untouched one.
  // `badInput` tells the two apart, so it shows whether "Anytime" really cleared the leftover
  // digits.
  const isHalfDone = () => start.evaluate((field: HTMLInputElement) => field.validity.badInput);
  expect(await isHalfDone()).toBe(true);
  await page.getByLabel('Anytime').click();
  expect(await isHalfDone()).toBe(false);
});

test('the tooltip of a bar shows the lines of its text, and nothing that could run', async () => {
  await page.goto('/gallery/charts');
  await page.getByRole('img', { name: 'Priya Nair, Unpaid: $480.00' }).hover();
  const tooltip = page.getByRole('tooltip');
  // The text itself is escaped and its line break is the one piece of markup, hence the comparison
  // of the HTML and not of the text.
  expect(await tooltip.locator('div').innerHTML()).toBe('Priya Nair<br>Unpaid: $480.00');
  expect(world.complaints).toEqual([]);
});

test('a report of a thousand timers draws those in view, and keeps the one with the focus', async () => {
  // One timer a minute going back from now, so timer 1 is the newest and timer 1000 the oldest.
  world.sandbox.records.timers = Array.from({ length: 1000 }, (_, at) =>
    newTimer(at + 1, who.mara, serverTime(new Date(Date.now() - at * 60_000))),
  );
  await signIn(page);
  await page.goto('/daily-report?use_start_date=0&use_end_date=0&anytime=1');
  await page.getByText('1000 Entries').waitFor();
  // The word boundary keeps `edit(1)` from matching timers 10, 100 or 1000 as well.
  const edit = (id: number) => page.getByRole('button', { name: new RegExp(`^Edit timer ${id}\\b`) });
  await edit(2).focus();
  await expect
    .poll(async () => {
      // One jump is not enough: the page grows or shrinks as rows are drawn and measured, so the
      // bottom is sought again on each try.
      await page.evaluate(() => scrollTo(0, document.documentElement.scrollHeight)); // rows show their heights on the way
      return edit(1000).isVisible();
    })
    .toBe(true);
  expect(await page.locator('tbody tr').count()).toBeLessThan(60);
  // Row 2 is far out of view by now. It has to stay in the document all the same, or the focus
  // would be lost with it.
  expect(await edit(2).evaluate((button) => button === document.activeElement)).toBe(true);
  // From the edit button one step back leads to the checkbox of the same row, which shows that the
  // tab order around the kept row is intact.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Space');
  expect(await page.getByLabel(/^Select timer 2\b/).isChecked()).toBe(true);
  expect(world.complaints).toEqual([]);
});

test('on a phone, rows keep all they tell within the window, and stay rows of a table', async () => {
  await signIn(page);
  await page.setViewportSize({ width: 390, height: 844 });
  // The right edge of the cell that reaches furthest, in pixels from the left of the window.
  const rightmost = () =>
    page.getByRole('cell').evaluateAll((cells) => Math.max(...cells.map((cell) => cell.getBoundingClientRect().right)));
  for (const [path, heads] of [
    ['/needs-review', 6],
    ['/timer-review?anytime=1', 10],
    ['/payable?anytime=1', 11],
    ['/daily-report?use_start_date=0&use_end_date=0&anytime=1', 9],
  ] as const) {
    await page.goto(path);
    await page.getByRole('cell', { name: 'Trail finder' }).first().waitFor();
    // Counted by role: a layout for narrow windows can easily cost a table its semantics, and then
    // these heads would no longer be found.
    expect(await page.getByRole('columnheader').count()).toBe(heads);
    expect(await rightmost()).toBeLessThan(390);
  }
  await page.getByText(/^Earned: \$/).waitFor();
  await page.getByLabel('Select all').check();
  // Asks whether any box is left unchecked, over all rows at once.
  expect(
    await page.getByLabel(/^Select timer/).evaluateAll((boxes) => boxes.some((box) => !box.matches(':checked'))),
  ).toBe(false);
});
