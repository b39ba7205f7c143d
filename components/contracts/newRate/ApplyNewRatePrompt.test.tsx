/*
 * Opens the real prompt in a rendered app and answers it as a user would, with the two services
 * mocked. Between them the cases cover a refusal, a lost answer that turns out to have worked,
 * rates that can't be changed here, and saves that leave nothing to ask. Offers are built by
 * newRateOffer, so its choice of contract and rate is tested along with the dialog.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { TimerCount } from '#core/records/contractForm.ts';
import { applyContractRateRetro } from '#core/services/contracts.ts';
import { getTimer } from '#core/services/timers.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { emptyContractForm } from '../form/contractForm.ts';
import { askToApplyNewRate } from './ApplyNewRatePrompt.tsx';
import { newRateOffer } from './newRateOffer.ts';

vi.mock('#core/services/contracts.ts', () => ({ applyContractRateRetro: vi.fn() }));
vi.mock('#core/services/timers.ts', () => ({ getTimer: vi.fn() }));

const NONE: TimerCount = { count: 0, hours: 0, ids: [] };

/**
 * The saved contract is 7 and the new one 8, so the calls below must name 8. At least one of the
 * counts has to be above zero, or there is no offer to open.
 */
async function open(auto: TimerCount, manual = NONE, rate = '95') {
  const { store, user } = renderInApp(null);
  const saved = { contract: sampleContract({ id: 7 }), new_contract_id: 8, affected_timers: { auto, manual } };
  const offer = newRateOffer(saved, { ...emptyContractForm, rate, rate_effective_date: '2026-11-01' })!;
  const onApplied = vi.fn();
  act(() => void askToApplyNewRate(store, offer, onApplied));
  const dialog = await screen.findByRole('dialog', { name: 'Apply new rate to existing timers?' });
  const press = (name: string) => user.click(screen.getByRole('button', { name }));
  return { store, user, dialog, press, onApplied };
}

test('the question stays until it is answered, and moves the time once, though the answer was lost', async () => {
  const { user, dialog, press, onApplied } = await open({ count: 1, hours: 2.5, ids: [31] });
  expect(dialog.textContent).toContain('1 timer (2.5 hrs) can be updated automatically');
  expect(dialog.textContent).toContain('$95/hr');
  // Neither of these may close the dialog; the button pressed next would be gone otherwise.
  await user.keyboard('{Escape}');
  await user.click(dialog.parentElement!.parentElement!);

  // A refusal is an answer: the next press sends again without looking at a timer, for which no
  // reply is set up yet.
  vi.mocked(applyContractRateRetro).mockResolvedValueOnce({ success: false, status: 200, message: 'Not today.' });
  await press('Apply to 1 timer');
  await screen.findByText('Not today.');
  // Without a status the answer counts as lost, so the press after this one looks before it sends.
  vi.mocked(applyContractRateRetro).mockResolvedValueOnce({ success: false });
  await press('Apply to 1 timer');
  await screen.findByText(/does not answer/);
  // The timer already has the offered 95, which proves that the lost try went through.
  vi.mocked(getTimer).mockResolvedValue({
    success: true,
    ...sampleTimer({ effective_default_client_rate: { rate: 95, source: 'Care plan' } }),
  });
  await press('Apply to 1 timer');
  await screen.findByText('Updated 1 timer (2.5 hrs) to the new rate');
  expect(dialog.isConnected).toBe(false);
  // Three presses, but two calls: the third found its work done and took the count and hours from
  // the offer.
  expect(vi.mocked(applyContractRateRetro).mock.calls).toEqual([
    [8, [31]],
    [8, [31]],
  ]);
  expect(onApplied).toHaveBeenCalledTimes(1);
});

test('rates that were set by hand are only told of, and hidden where the screen hides them', async () => {
  const { dialog, press } = await open(NONE, { count: 2, hours: 3, ids: [1, 2] });
  expect(dialog.textContent).toContain('2 timers (3 hrs) have manually-set rates');
  expect(screen.queryByRole('button', { name: /^Apply/ })).toBeNull();
  await press('Leave as-is');
  await waitFor(() => expect(dialog.isConnected).toBe(false));
  const other = await open({ count: 2, hours: 3, ids: [1, 2] });
  // The mode changes while the dialog is open, so the rate has to vanish from a prompt that is
  // already in view.
  act(() => other.store.setItem('presentationMode', 'worker'));
  expect(other.dialog.textContent).not.toContain('95');
});

test('no time is concerned, so nothing is asked', () => {
  const contract = sampleContract();
  expect(newRateOffer({ contract, affected_timers: { auto: NONE, manual: NONE } }, emptyContractForm)).toBeUndefined();
  expect(newRateOffer({ contract }, emptyContractForm)).toBeUndefined();
});
