/*
 * Runs `useContracts` in a rendered app with the contract services mocked, so that each test
 * decides what the server answers and when. The first test follows a rate change from a month's
 * list through the client's own list and back into the month. The second holds the answers back
 * and gives them out of order.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Contract } from '#core/records/contract.ts';
import { getClientContracts, updateClientContract } from '#core/services/clientContracts.ts';
import { getContracts } from '#core/services/contracts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { useContracts } from './useContracts.ts';

vi.mock('#core/services/contracts.ts', () => ({ getContracts: vi.fn() }));
// A month's list comes from `getContracts`, but a change first loads the client's own list, so
// that needs an answer too.
vi.mock('#core/services/clientContracts.ts', () => ({ getClientContracts: vi.fn(), updateClientContract: vi.fn() }));

const CARE = sampleContract({ id: 1, client_id: 'c1', rate: 90, hours_this_month: 7 });
const ofMonth = (fields: Partial<Contract>) => ({ success: true, contracts: [{ ...CARE, ...fields }] }) as const;

test("an earlier month tells its own usage on today's terms, and changes no live figure", async () => {
  vi.mocked(getContracts).mockResolvedValue(ofMonth({ hours_this_month: 3 }));
  vi.mocked(getClientContracts).mockResolvedValue(ofMonth({}));
  vi.mocked(updateClientContract).mockResolvedValue({ success: true, contract: { ...CARE, rate: 95 } });
  const live = { 1: { hours_this_month: 8 } };
  const { result, store } = renderHookInApp(() => useContracts({ month: '2026-01' }), {
    state: { contractUsage: live },
  });
  await vi.waitFor(() => expect(result.current.contracts).toMatchObject([{ rate: 90, hours_this_month: 3 }]));
  // `toBe` wants the same object: even an equal copy would mean that the month's load had written
  // to the live usage.
  expect(store.now().contractUsage).toBe(live);

  const price = { amount: '', budgeted_hours: '' };
  // `from` matches the 90 that the client's list still answers, so the change is sent and not
  // refused as outdated.
  const change = { label: 'Price', from: { ...price, rate: '90' }, typed: { ...price, rate: '95.00' } };
  await act(() => result.current.change(CARE, [change]));
  // The typed "95.00" goes out as "95", together with the untouched name, because the server takes
  // the terms as a whole.
  expect(vi.mocked(updateClientContract).mock.calls[0]).toMatchObject(['c1', 1, { rate: '95', name: 'Care plan' }]);
  // The saved contract comes back with 7 hours, yet the month keeps its own 3 and takes over just
  // the new rate.
  expect(result.current.contracts).toMatchObject([{ rate: 95, hours_this_month: 3 }]);
});

test('months that are chosen faster than the server answers: the last one counts, and the former stays until it is there', async () => {
  // Keeps the `resolve` of each month's request, so that the test can answer them in any order.
  const answers = new Map<string, (answer: Awaited<ReturnType<typeof getContracts>>) => void>();
  vi.mocked(getContracts).mockImplementation((month) => new Promise((resolve) => answers.set(month!, resolve)));
  const answer = (month: string) => act(async () => answers.get(month)!(ofMonth({ name: month })));
  const { result, rerender } = renderHookInApp((month: string = '2026-02') => useContracts({ month }));
  const shown = () => [result.current.contracts[0]?.name, result.current.previous?.place.month];
  await answer('2026-02');
  expect(shown()).toEqual(['2026-02', undefined]);
  rerender('2026-03');
  rerender('2026-04');
  expect(shown()).toEqual([undefined, '2026-02']);
  await answer('2026-04');
  // March answers last but is stored under its own month, so April stays on view.
  await answer('2026-03');
  expect(shown()).toEqual(['2026-04', undefined]);
});
