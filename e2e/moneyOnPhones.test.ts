/*
 * Opens two pages about money in a phone-sized touch context and checks what a thumb can reach.
 * Taps go through Playwright's hit test, so a control covered by another would fail the test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { fillSignIn, openWorld, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

test('on a phone a thumb meets what was billed of an expense, and the next question is in reach below an answer', async () => {
  // A context of its own, since touch and viewport are set when it is made, and tap() needs
  // hasTouch.
  const phone = await world.context.browser()!.newContext({
    baseURL: world.sandbox.url,
    viewport: { width: 360, height: 640 },
    hasTouch: true,
    isMobile: true,
  });
  const page = await phone.newPage();
  await page.goto('/expenses');
  await fillSignIn(page);
  // "Bill more" stands right below it.
  await page.getByRole('button', { name: /^\$[\d.,]+ \/ \$/ }).tap();
  const billed = page.getByRole('dialog', { name: 'Where this expense went' });
  await billed.getByRole('row', { name: /#\d+/ }).first().waitFor();

  await page.goto('/finances');
  const question = page.getByRole('button', { name: "Where's the money?" });
  await question.tap();
  await page.getByText('Data from just now').waitFor();
  await page.getByText('Data from just now').scrollIntoViewIfNeeded();
  // Scrolled this far, the question would have left the screen if it moved with the page. Its
  // place is therefore measured after this check.
  expect(await page.evaluate(() => scrollY)).toBeGreaterThan(300);
  const { y } = (await question.boundingBox())!;
  const header = (await page.getByRole('banner').first().boundingBox())!;
  expect(y).toBeGreaterThanOrEqual(header.y + header.height);
  // Between the header's lower edge and the middle of the 640 pixel screen.
  expect(y).toBeLessThan(320);
  await phone.close();
});
