// Two owners have one invoice open, each on a machine of their own.
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { fillSignIn, openWorld, type World } from '#testing/world.ts';

let world: World;
let mara: Page;
let priya: Page;
beforeEach(async () => {
  world = await openWorld();
  // A second context has its own cookies and storage, so both users can be signed in at once.
  const elsewhere = await world.context.browser()!.newContext({ baseURL: world.sandbox.url, reducedMotion: 'reduce' });
  [mara, priya] = [await world.open('/invoice/1012'), await elsewhere.newPage()];
  await priya.goto('/invoice/1012');
  // Both pages were opened at the invoice without a session, so each signs in through the form and
  // lands there; the second one as user 2.
  await Promise.all([fillSignIn(mara), fillSignIn(priya, 2)]);
});
afterEach(async () => {
  await priya.context().close();
  await world.close();
});

const line = () => world.sandbox.records.timers.find(({ id }) => id === 37)!;
const invoice = () => world.sandbox.records.invoices.find(({ invoice_id }) => invoice_id === '1012')!;
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * Leaves the field open with the new text in it. The caller chooses the key that saves it, and can
 * let the other user act before that.
 */
async function type(page: Page, field: string, text: string): Promise<void> {
  await page
    .getByRole('button', { name: new RegExp(`^${field} .*(: Texts for|$)`) })
    .first()
    .click();
  // Selects the old value, so that the typed text replaces it instead of being added.
  await page.keyboard.press('Control+A');
  await page.keyboard.type(text);
}

test('what a colleague has written meanwhile is replaced only by who has read it', async () => {
  await type(mara, 'Rate', '300');
  await type(priya, 'Rate', '200');
  await priya.keyboard.press('Enter');
  await expect.poll(() => invoice().total).toBe(870);
  await mara.keyboard.press('Enter');
  await mara.getByText('Somebody has changed this to “200.00” meanwhile.').waitFor();
  expect(line().client_rate).toBe(200);
  // The first Enter was refused and showed the 200.00; the second is sent by someone who has seen
  // it, and goes through.
  await mara.keyboard.press('Enter');
  await expect.poll(() => invoice().total).toBe(1095);

  await priya.getByRole('button', { name: /^Status/ }).click();
  await priya.getByRole('menu').getByText('Voided').click();
  await press(priya, 'Void');
  await expect.poll(() => invoice().status).toBe('voided');
  // This page still offers “Open” after the other user has voided the invoice, and the choice must
  // not undo that.
  await mara.getByRole('button', { name: /^Status/ }).click();
  await mara.getByRole('menu').getByText('Open').click();
  await mara.getByText('Somebody else has made this invoice “Voided” meanwhile.').waitFor();
  expect(invoice().status).toBe('voided');
});

test('words for a line, and rows that only the document has, outlive a lock and the session', async () => {
  await type(mara, 'Description', 'Written too late');
  await press(priya, 'Lock');
  await expect.poll(() => invoice().is_locked).toBe(true);
  await mara.keyboard.press('Tab');
  await mara.getByText('is locked. Unlock it to change it. You typed there: “Written too late”').waitFor();
  // The one save was sent and refused; it must not be repeated by itself while the lock holds.
  expect(world.sandbox.steering.received('POST invoice-timer/<lineId>/save')).toHaveLength(1);
  await press(mara, 'Unlock');
  await expect.poll(() => invoice().is_locked).toBe(false);

  await press(mara, 'New Row');
  await mara.getByRole('button', { name: 'Description —: New row 1' }).click();
  await mara.keyboard.type('Order 4471');
  // Moving on to another field keeps “Order 4471” in the new row, which isn't a stored line yet.
  await type(mara, 'Description', 'Written at night');
  const { records } = world.sandbox;
  // Ends the session behind the page's back. The save on Tab then needs a new sign-in, after which
  // both the text for the line and the unsaved row must be there again.
  records.sessions = records.sessions.filter(({ user_id }) => user_id !== 1);
  await mara.keyboard.press('Tab');
  await fillSignIn(mara);
  await mara.getByRole('button', { name: /^Description Written at night/ }).waitFor();
  await expect.poll(() => line().invoice_notes).toBe('Written at night');
  await mara.getByRole('button', { name: 'Description Order 4471: New row 1' }).waitFor();
});
