/*
 * Takes QuickBooks from disconnected to connected in the desktop program, first through a window
 * that the program opens itself and then through a consent page at a foreign address that goes to
 * the browser outside. Both halves share one desktop, opened before the test and ended after it,
 * and the second half builds on the connection that the first has made.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { fillSignIn } from '#testing/world.ts';
import { type Desktop, openDesktop } from './openDesktop.ts';

/**
 * Names the request whose answer the sandbox is told to replace.
 */
const REQUEST = 'POST quickbooks/connect';

let desktop: Desktop;
beforeEach(async () => void (desktop = await openDesktop()));
afterEach(() => desktop.end());

test('QuickBooks is connected in a window of the program, or in the browser when its page is a foreign one', async () => {
  const { page } = await desktop.openProgram();
  await fillSignIn(page);
  await page.getByRole('link', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'QuickBooks' }).click();
  await page.getByRole('button', { name: 'Disconnect' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Disconnect' }).click();

  // The wait begins before the click, because a window that opened earlier than the wait would be
  // missed.
  const opened = page.context().waitForEvent('page');
  await page.getByRole('button', { name: 'Connect QuickBooks' }).click();
  const signIn = await opened;
  await signIn.getByRole('button', { name: 'Connect' }).click();
  await page.getByText('Connected to QuickBooks!').waitFor();
  await signIn.close();

  const consent = 'https://accounts.example.com/consent?state=1';
  desktop.sandbox.steering.fail(REQUEST, 200, { success: true, auth_url: consent });
  // Electron gives nothing for a window that the program refuses; what stands in for it gives one that soon closes.
  await page.evaluate(() => {
    // The real open still runs, so the program sees the address and can pass it on; only the
    // result is replaced by null.
    const { open } = window;
    window.open = (...wanted) => {
      open.apply(window, wanted);
      return null;
    };
  });
  await page.getByRole('button', { name: 'Reconnect' }).click();
  await page.getByText('Waiting for you to sign in to QuickBooks').waitFor();
  await expect.poll(() => desktop.openedOutside()).toEqual([consent]);
  const { quickbooks } = desktop.sandbox.records;
  // Stands for the consent given in the browser: the changed record is what ends the waiting on
  // the page. The date is formatted inside the page, so that its locale and time zone apply to
  // both sides.
  quickbooks[0] = { ...quickbooks[0]!, connected_at: '2026-01-02 10:00:00' };
  const since = await page.evaluate(() => new Date('2026-01-02T10:00:00Z').toLocaleDateString());
  await page.getByText('Waiting for you to sign in to QuickBooks').waitFor({ state: 'detached' });
  await page.getByText(`Connected: ${since}`).waitFor();
});
