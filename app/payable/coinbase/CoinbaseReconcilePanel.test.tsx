/*
 * Plays the panel against a small server in memory. `sends` and `addresses` hold its state, the
 * mocked services read and change them, and the panel sees a change only when it loads again. That
 * lets a test act as a colleague by changing the state directly, or lose an answer by changing the
 * state and still reporting a failure. The tests cover what is shown, how sends are recorded or
 * assigned, and how payout addresses are saved and taken back.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { MatchedSend, PayoutWorker, UnmatchedSend } from '#core/records/coinbase.ts';
import {
  applyCoinbaseReconcile,
  getCoinbaseReconcile,
  getCoinbaseWorkers,
  updateWorkerPayoutAddresses,
} from '#core/services/coinbase.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { CoinbaseReconcilePanel } from './CoinbaseReconcilePanel.tsx';

// Vitest moves this above the imports, so the panel gets these functions as well and no request is
// sent.
vi.mock('#core/services/coinbase.ts', () => ({
  applyCoinbaseReconcile: vi.fn(),
  getCoinbaseReconcile: vi.fn(),
  getCoinbaseWorkers: vi.fn(),
  updateWorkerPayoutAddresses: vi.fn(),
}));
const load = vi.mocked(getCoinbaseReconcile);
const record = vi.mocked(applyCoinbaseReconcile);
const save = vi.mocked(updateWorkerPayoutAddresses);

const PERSON = { color: '#00acc1', image_url: null, avatar_url: null };
/**
 * Makes 64 digits after 0x: 6 + 52 + 6. The table shows the first and last six, and the title
 * holds them all.
 */
const HASH = `0x9c41d0${'7'.repeat(52)}d2843e`;
const facts = { created_at: '2026-12-03 18:22:00', network: 'base', network_status: 'confirmed' };
/**
 * `facts` is spread first, so that the pending status below replaces the confirmed one.
 */
const toTomas: MatchedSend = {
  ...facts,
  coinbase_tx_id: 'a',
  usd_value: 1180,
  network_status: 'pending',
  tx_hash: HASH,
  worker: { ...PERSON, id: 8, name: 'Tomas Vidal', unpaid_total: 472.5 },
  already_applied: false,
};
/**
 * Without a hash the row says "internal" where the other shows a shortened one.
 */
const toTheo: MatchedSend = {
  ...facts,
  coinbase_tx_id: 'b',
  usd_value: 200,
  tx_hash: null,
  worker: { ...PERSON, id: 4, name: 'Theo Okafor', unpaid_total: 0 },
  already_applied: false,
};
const toStranger: UnmatchedSend = {
  ...facts,
  coinbase_tx_id: 'c',
  usd_value: 95,
  to_address: '0xc2870e5f19bd436a7c08e1f4925ab3d6807e4f1b',
  note: null,
};

/** What the server knows. */
let sends: { matched: MatchedSend[]; unmatched: UnmatchedSend[] };
/**
 * Keyed by the worker's id: 4 is Theo, who has no address yet, and 8 is Tomas.
 */
let addresses: Record<number, PayoutWorker['payout_addresses']>;

// Both are built anew because the tests and the mocks below change them.
beforeEach(() => {
  sends = { matched: [toTomas, toTheo], unmatched: [toStranger] };
  addresses = { 4: {}, 8: { Base: '0x5b' } };
  const workers = [toTheo.worker, toTomas.worker];
  // Reads `sends` at each call, so a reload after recording brings the send back as applied.
  load.mockImplementation(async () => ({
    success: true,
    ...sends,
    workers: workers.map(({ id, name }) => ({ company_user_id: id, name })),
  }));
  vi.mocked(getCoinbaseWorkers).mockImplementation(async () => ({
    success: true,
    workers: workers.map((worker) => ({ ...worker, payout_addresses: addresses[worker.id]! })),
  }));
  // mockReset also drops answers that an earlier test queued for one call and did not use.
  save.mockReset().mockImplementation(async (id, saved) => {
    addresses[id] = saved;
    return { success: true };
  });
  // Marks the matched send with this id. An unmatched one, such as "c", changes no list, and the
  // answer is $1,180 and one timer for any send.
  record.mockReset().mockImplementation(async (id) => {
    sends.matched = sends.matched.map((send) =>
      send.coinbase_tx_id === id ? { ...send, already_applied: true } : send,
    );
    return { success: true, amount: 1180, timers_marked: 1 };
  });
});

afterEach(() => act(async () => clearPersonalState())); // forgets what was typed

/**
 * The heading with its count appears only with the loaded sends, so a test can read the rows right
 * away.
 */
async function open() {
  const app = renderInApp(<CoinbaseReconcilePanel />);
  await screen.findByText('Matched sends (2)');
  return app;
}
/**
 * The first row holds the column headings and is cut off.
 */
const rowsOf = (table: string) =>
  within(screen.getByRole('table', { name: table }))
    .getAllByRole('row')
    .slice(1);
const applyTo = (name: string) => screen.getByRole('button', { name: `Apply: ${name}` });

test('shows what was sent where, and hides what people earn from clients', async () => {
  const { store } = await open();
  const [pending, internal] = rowsOf('Matched sends');
  // textContent joins the cells without a space, so this one string checks the order of the
  // columns too.
  expect(pending!.textContent).toContain('$1,180.00' + '2026-12-03' + 'Base (pending)' + '0x9c41d0…d2843e' + '$472.50');
  expect(screen.getByTitle(HASH)).toBeTruthy();
  expect(internal!.textContent).toContain('Base' + 'internal' + '$0.00');
  expect(rowsOf('Unmatched sends')[0]!.textContent).toContain('$95.00' + '2026-12-03' + 'Base' + '0xc287…4f1b' + '—');

  // No dollar sign may be left in client mode; in worker mode the unpaid total is back.
  act(() => store.setItem('presentationMode', 'client'));
  expect(textOnScreen(document.body)).not.toContain('$');
  act(() => store.setItem('presentationMode', 'worker'));
  expect(textOnScreen(document.body)).toContain('$472.50');
});

test('says why there are no sends to see, and keeps those that were there', async () => {
  // An answer without a message makes the panel use its own text, and the table's place is taken
  // by the failure.
  load.mockResolvedValueOnce({ success: false, status: 409 });
  const { user } = renderInApp(<CoinbaseReconcilePanel />);
  expect(await screen.findByText(/^Could not load Coinbase sends\. Make sure/)).toBeTruthy();
  expect(screen.queryByText(/matched a worker/)).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Matched sends (2)');

  // This time the server gives a reason, which is shown word for word, while the two rows of the
  // earlier load stay.
  load.mockResolvedValueOnce({ success: false, status: 409, message: 'Coinbase is not connected.' });
  await user.click(screen.getByRole('button', { name: 'Refresh' }));
  await screen.findByText('Coinbase is not connected.');
  expect(rowsOf('Matched sends')).toHaveLength(2);
});

test('records one send at a time, and says what it paid', async () => {
  const { user } = await open();
  // Will hold the function that lets the server answer. Until it is called the recording stays
  // under way, and the disabled buttons can be looked at.
  let answer = () => {};
  // Taken before the override below, which calls it to record the send in the usual way.
  const done = record.getMockImplementation()!;
  record.mockImplementationOnce(async (...call) => {
    await new Promise<void>((resolve) => void (answer = resolve));
    return done(...call);
  });
  await user.click(applyTo('Tomas Vidal'));
  expect(screen.getByRole('button', { name: 'Applying…' })).toMatchObject({ disabled: true });
  expect(applyTo('Theo Okafor')).toMatchObject({ disabled: true });
  expect(screen.getByRole('combobox', { name: /^Assign/ })).toMatchObject({ disabled: true });
  answer();
  await screen.findByText('Recorded $1,180.00 to Tomas Vidal · 1 timer marked paid');
  await waitFor(() => expect(rowsOf('Matched sends')[0]!.textContent).toContain('Applied'));
  // The other send can be applied again once the lists were reloaded.
  expect(applyTo('Theo Okafor')).toMatchObject({ disabled: false });
});

test('looks after a lost answer whether the send was recorded, before it tries again', async () => {
  const { user } = await open();
  const done = record.getMockImplementation()!;
  const noAnswer = { success: false } as const;
  // `sends` stays as it was, so trying again is right here.
  record.mockResolvedValueOnce(noAnswer); // it never came to the server
  await user.click(applyTo('Tomas Vidal'));
  await screen.findByText(/^The server does not answer\./);

  // Now the send is recorded but the answer is lost, and the next load fails as well. The row has
  // to end as applied all the same.
  record.mockImplementationOnce(async (...call) => {
    await done(...call);
    load.mockResolvedValueOnce(noAnswer);
    return noAnswer;
  });
  // The first attempt has to be over, reloads included; otherwise its loads would be counted with
  // those of the second.
  await waitFor(() => expect(applyTo('Tomas Vidal')).toMatchObject({ disabled: false }));
  // Forgets the calls but keeps the implementation, so that index 0 below is the first load after
  // the second click.
  load.mockClear();
  await user.click(applyTo('Tomas Vidal'));
  await waitFor(() => expect(rowsOf('Matched sends')[0]!.textContent).toContain('Applied'));
  expect(record).toHaveBeenCalledTimes(2);
  // Vitest numbers the calls of all mocks in one sequence. The load has to come before the second
  // recording, which is index 1.
  expect(load.mock.invocationCallOrder[0]).toBeLessThan(record.mock.invocationCallOrder[1]!);
});

test('asks with sum and name before a send is assigned', async () => {
  const { user } = await open();
  const choose = () => user.selectOptions(screen.getByRole('combobox', { name: /^Assign/ }), 'Theo Okafor');
  await choose();
  const question = await screen.findByRole('alertdialog', { name: 'Record $95.00 as a payment to Theo Okafor?' });
  await user.click(within(question).getByRole('button', { name: 'Cancel' }));
  expect(record).not.toHaveBeenCalled();
  // The same name can be chosen again after Cancel, so the field must not keep the refused choice.
  await choose();
  await user.click(await screen.findByRole('button', { name: 'Record' }));
  await screen.findByText('Recorded, and the address is remembered for next time.');
  // One call in all, with the id of the send and that of Theo: the cancelled question has left no
  // trace.
  expect(record.mock.calls).toEqual([['c', 4]]);
});

const form = (name: string) => within(screen.getByRole('form', { name }));

test("saves one person's addresses beside a colleague's new ones, and keeps what was typed for others", async () => {
  const { user } = await open();
  await user.click(screen.getByText('Worker payout addresses'));
  await user.click(form('Theo Okafor').getByRole('button', { name: /^Add an address/ }));
  await user.type(form('Theo Okafor').getByLabelText('Payout address'), '0x7d');
  await user.click(form('Theo Okafor').getByRole('button', { name: /^Save/ }));
  // An address without a label is stopped in the form, before anything is sent.
  const label = form('Theo Okafor').getByLabelText('Label');
  expect(label.getAttribute('aria-invalid')).toBe('true');
  expect(save).not.toHaveBeenCalled();

  const address = form('Tomas Vidal').getByLabelText('Payout address');
  await user.clear(address);
  await user.type(address, ' 0x5c ');
  // A colleague adds Solana after the panel has loaded. Saving must change Base alone and keep the
  // new entry.
  addresses[8] = { Base: '0x5b', Solana: '9c' };
  save.mockImplementationOnce(async (id, saved) => {
    addresses[id] = saved;
    return { success: false }; // the answer is lost
  });
  await user.click(form('Tomas Vidal').getByRole('button', { name: /^Save/ }));
  // The server did save, so the lost answer has to end as a success. The spaces typed around 0x5c
  // are gone as well.
  await screen.findByText("Saved Tomas Vidal's payout address.");
  expect(addresses[8]).toEqual({ Base: '0x5c', Solana: '9c' });
  expect(form('Theo Okafor').getByLabelText('Payout address')).toMatchObject({ value: '0x7d' });

  // The form shows two addresses now, and the first is Base. It becomes 0x5cd here while the
  // server's goes to 0x5e, so both sides have changed the same entry and nothing may be written.
  await user.type(form('Tomas Vidal').getAllByLabelText('Payout address')[0]!, 'd');
  addresses[8] = { Base: '0x5e' };
  await user.click(form('Tomas Vidal').getByRole('button', { name: /^Save/ }));
  await screen.findByText(/^Somebody else has changed this to 0x5e\./);
  expect(addresses[8]).toEqual({ Base: '0x5e' });
});

test('takes a removed address back, before it is saved and after', async () => {
  const { user } = await open();
  await user.click(screen.getByText('Worker payout addresses'));
  const undo = async (message: string) => {
    // The message may be on the screen more than once; the first is taken, and its Undo button is
    // looked for beside it.
    const [toast] = await screen.findAllByText(message);
    await user.click(within(toast!.parentElement!).getByRole('button', { name: 'Undo' }));
  };
  const remove = () => user.click(form('Tomas Vidal').getByRole('button', { name: 'Remove this address' }));
  await remove();
  // Nothing was saved yet, so this only puts the address back into the form.
  await undo('Removed Base');
  expect(form('Tomas Vidal').getByLabelText('Payout address')).toMatchObject({ value: '0x5b' });
  await remove();
  await user.click(form('Tomas Vidal').getByRole('button', { name: /^Save/ }));
  await waitFor(() => expect(addresses[8]).toEqual({}));
  // The server has already dropped the address, so this undo has to save it again.
  await undo("Saved Tomas Vidal's payout address.");
  await waitFor(() => expect(addresses[8]).toEqual({ Base: '0x5b' }));
  expect(form('Tomas Vidal').getByLabelText('Payout address')).toMatchObject({ value: '0x5b' });
});
