/*
 * Runs useParts on a real useReceipt with a stubbed server, to see what applying a part does
 * before the former parts are loaded and after the new part has vanished from its invoice.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleClientPayment } from '#testing/samples/clientPayment.ts';
import { sampleInvoice, samplePayment } from '#testing/samples/invoice.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { useParts } from './useParts.ts';
import { useReceipt } from './useReceipt.ts';

test('nothing is applied before it is known what is free', async () => {
  // It never answers, so the parts of the payment stay unknown for the whole test.
  const server = vi.fn(() => new Promise<Response>(() => {}));
  vi.stubGlobal('fetch', server);
  const payment = sampleClientPayment({}, 600);
  const options = { payment, onSaved: vi.fn(), onInvoicesChange: vi.fn() };
  const { result } = renderHookInApp(() => useParts(useReceipt(options), () => ({})));
  act(() => result.current.choose(sampleInvoice()));
  // Counted after the choice, so that requests made while rendering and choosing don't matter;
  // apply itself must add none.
  const asked = server.mock.calls.length;
  expect(await result.current.apply()).toEqual({ message: "What was applied isn't loaded yet." });
  expect(server).toHaveBeenCalledTimes(asked);
});

test('a part that somebody else has deleted is told at the next save, and not kept to be taken back', async () => {
  // Counts the applied parts that are kept among the unsent texts of the session.
  const keptParts = () => [...unsentTexts.now().keys()].filter((place) => partsAt('appliedPart', place)).length;
  vi.stubGlobal('fetch', async (url: string, { method }: RequestInit = {}) => {
    // The server confirms a part of 100, yet every invoice it gives below has no payments, as if
    // the part had been deleted right after.
    if (method === 'POST') return Response.json({ success: true, invoice_payments: samplePayment({ amount: 100 }) });
    if (url.includes('client_payments')) return Response.json({ success: true, client_payments: [] });
    const others = { account: { id: 1 }, client: sampleClient(), timers: [] };
    return Response.json({ success: true, invoice: sampleInvoice(), ...others }); // without any payment
  });
  startSession(sampleUserData());
  const options = { payment: undefined, onSaved: vi.fn(), onInvoicesChange: vi.fn() };
  const { result } = renderHookInApp(() => {
    const receipt = useReceipt(options);
    return { receipt, parts: useParts(receipt, () => ({})) };
  });
  act(() => result.current.receipt.change({ amount: '100.00' }));
  act(() => result.current.parts.choose(sampleInvoice()));
  expect(await act(() => result.current.parts.apply())).toBeUndefined();
  // All of the 100 is applied, and the part is kept while the payment itself isn't saved.
  expect([result.current.receipt.sums.free, keptParts()]).toEqual([0, 1]);
  const refusal = await act(() => result.current.receipt.save());
  expect(refusal?.message).toBe('What you applied to invoice 1001 was deleted meanwhile.');
  // The refused save has dropped the part: its 100 is free again and nothing is kept of it.
  expect([result.current.receipt.sums.free, keptParts()]).toEqual([100, 0]);
});
