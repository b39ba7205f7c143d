import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, signIn, type World } from '#testing/world.ts';

/** $385.00 for Theo, of which $135.00 are left. */
const ID = 2;

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

const payment = () => world.sandbox.records.workerPayments.find(({ id }) => id === ID)!;
const sent = () => world.sandbox.records.workerTransactions.filter(({ payment_id }) => payment_id === ID);
const row = (page: Page) => page.getByRole('row', { name: /UNPAID|UnPaid/ });
const press = (page: Page, name: string | RegExp) => row(page).getByRole('button', { name }).click();

/** Opens the payments, of which only Theo's is still owed. */
async function openPayments(page: Page): Promise<void> {
  await signIn(page);
  await page.goto('/payable');
  await page.getByRole('tab', { name: 'Payments' }).click();
  await page.getByLabel('Anytime').check();
  await row(page).waitFor();
}

test('one window corrects a payment while another adds a transaction to it, and nothing is undone', async () => {
  const other = await world.context.browser()!.newContext({ baseURL: world.sandbox.url, reducedMotion: 'reduce' });
  const [here, there] = [await world.open('/login'), await other.newPage()];
  await there.goto('/login');
  await Promise.all([openPayments(here), openPayments(there)]);

  await press(here, /^Edit/);
  await row(here).getByLabel('Amount', { exact: true }).fill('400');
  await press(there, /^Add Payment/);
  const dialog = there.getByRole('dialog', { name: 'Add Payment' });
  await dialog.getByLabel('Amount', { exact: true }).fill('50');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.waitFor({ state: 'detached' });
  await press(here, 'Save');
  await here.getByText('Update payment successfully.').waitFor();
  expect(payment()).toMatchObject({ amount: 400, left_amount: 100, status: 'UNPAID' });
  expect(sent().map(({ amount }) => amount)).toEqual([150, 100, 50]);

  // The same field: nothing is sent before the person has seen it.
  await press(there, /^Edit/);
  await row(there).getByLabel('Number').fill('WISE-1');
  await press(here, /^Edit/);
  await row(here).getByLabel('Number').fill('WISE-2');
  await press(here, 'Save');
  await expect.poll(() => payment().check_no).toBe('WISE-2');
  await press(there, 'Save');
  await there.getByText('Changed elsewhere since: Number. Nothing was saved.').waitFor();
  expect(payment().check_no).toBe('WISE-2');
  await there.getByRole('button', { name: 'Use yours: Number' }).click();
  await press(there, 'Save');
  await expect.poll(() => payment()).toMatchObject({ check_no: 'WISE-1', amount: 400 });
  await other.close();
});

test('a transaction, a correction and a deletion are done once, though each answer is lost', async () => {
  const { steering } = world.sandbox;
  const page = await world.open('/login');
  await openPayments(page);
  await press(page, /^Add Payment/);
  const dialog = page.getByRole('dialog', { name: 'Add Payment' });
  await dialog.getByLabel('Amount', { exact: true }).fill('35');
  steering.loseAnswer('POST payments/<id>/timesheet-payments');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.getByText('The server does not answer.').waitFor();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.waitFor({ state: 'detached' });
  expect(sent().map(({ amount }) => amount)).toEqual([150, 100, 35]);

  steering.loseAnswer('PUT payments/<id>');
  await press(page, /^Edit/);
  await row(page).getByLabel('Amount', { exact: true }).fill('400');
  await press(page, 'Save');
  await page.getByText('The server does not answer.').waitFor();
  await press(page, 'Save');
  await page.getByText('Update payment successfully.').waitFor();
  expect(steering.received('PUT payments/<id>')).toHaveLength(1);
  expect(payment()).toMatchObject({ amount: 400, left_amount: 115 });

  steering.loseAnswer('DELETE payments/<id>');
  await press(page, /^Delete/);
  const question = page.getByRole('alertdialog');
  await question.getByText('$400.00 to Theo Okafor. Its time becomes unpaid').waitFor();
  await question.getByRole('button', { name: 'Delete' }).click();
  await page.getByText('Delete payment successfully.').waitFor();
  await row(page).waitFor({ state: 'detached' });
});

test('a send from Coinbase that paid two payments is owed again in both once it is taken back', async () => {
  const { records } = world.sandbox;
  records.timers = records.timers.filter((timer) => timer.is_paid);
  records.coinbase = records.coinbase.map((wallet) => ({
    ...wallet,
    sends: wallet.sends.map((send) => ({ ...send, usd_value: 150 })),
  }));
  const page = await world.signIn(1, '/payable');
  await page.getByRole('tab', { name: 'Coinbase' }).click();
  await page.getByLabel(/^Assign/).selectOption('Theo Okafor');
  await page.getByRole('button', { name: 'Record' }).click();
  await page.getByText('Recorded, and the address is remembered for next time.').waitFor();

  await page.getByRole('tab', { name: 'Payments' }).click();
  await page.getByLabel('Anytime').check();
  await page.getByLabel('Show Paid').check();
  const rest = page.getByRole('row', { name: /USDC/ });
  await rest.getByText('$15.00').waitFor();
  await rest.getByRole('button', { name: /^Delete/ }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await page.getByText('You have 1 payment with $135.00 left to send.').waitFor();
  await rest.waitFor({ state: 'detached' });
});
