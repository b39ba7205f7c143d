/*
 * Drives the hook through changes of the asked and of the current month, with a mocked service
 * that answers by month. The hours of one contract tell which source is in view: the loaded list,
 * the live usage in the store or the month before.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { getContracts } from '#core/services/contracts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { useShownMonth } from './useShownMonth.ts';

vi.mock('#core/services/contracts.ts', () => ({ getContracts: vi.fn() }));

test('live usage counts in the current month alone, and a month that fails leaves the one before in view', async () => {
  vi.mocked(getContracts).mockImplementation(async (asked) =>
    asked === '2026-04'
      ? { success: false, status: 500, message: 'Out of order' }
      : { success: true, contracts: [sampleContract({ id: 1, hours_this_month: asked === '2026-06' ? 6 : 5 })] },
  );
  // The hook's callback reads this variable at each render, so it has to be set before the
  // rerender.
  let month = '2026-06';
  const { result, rerender, store } = renderHookInApp(() => useShownMonth(month, '2026-06'));
  const choose = (chosen: string) => {
    month = chosen;
    rerender();
  };
  const hours = () => result.current.shown?.contracts.map((contract) => contract.hours_this_month);
  await vi.waitFor(() => expect(hours()).toEqual([6]));
  // Live usage replaces the loaded 6 with 7 while the current month is shown.
  act(() => store.setItem('contractUsage', { 1: { hours_this_month: 7 } }));
  expect(hours()).toEqual([7]);
  expect(result.current.shown?.countedOn).toBeUndefined();

  // The store still holds 7 for this contract, yet the 5 of the list stands, because a past month
  // takes no live usage.
  choose('2026-05');
  await vi.waitFor(() => expect(hours()).toEqual([5]));
  expect(result.current.shown?.countedOn?.format('YYYY-MM-DD')).toBe('2026-05-31');

  // The failure arrives while the month in view stays the last one that was loaded.
  choose('2026-04');
  await vi.waitFor(() => expect(result.current.failure).toBe('Out of order'));
  expect(result.current.shown?.month).toBe('2026-05');
});

test('a month that ends in view is counted anew', async () => {
  let hours = 6;
  vi.mocked(getContracts).mockImplementation(async () => {
    return { success: true, contracts: [sampleContract({ id: 1, hours_this_month: hours })] };
  });
  let current = '2026-07';
  const { result, rerender } = renderHookInApp(() => useShownMonth('2026-07', current));
  const shown = () => result.current.shown?.contracts[0]?.hours_this_month;
  await vi.waitFor(() => expect(shown()).toBe(6));
  // The asked month stays July; that the current one moves on is what makes the hook load again.
  [hours, current] = [8, '2026-08'];
  rerender();
  await vi.waitFor(() => expect(shown()).toBe(8));
});
