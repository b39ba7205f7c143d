/*
 * Lets a search fail after one that worked, then reloads, and checks which page of invoices is
 * still offered beside the failure.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleInvoice } from '#testing/samples/invoice.ts';
import { useClientInvoices } from './useClientInvoices.ts';

const CLIENT = { id: 'c7', client_company_id: 70 };

test('after a failed search the former invoices stay, unless they lack a payment by now', async () => {
  vi.useFakeTimers();
  let isDown = false;
  vi.stubGlobal('fetch', async () =>
    isDown
      ? Response.json({ message: 'Busy' }, { status: 422 })
      : Response.json({ success: true, invoices: [sampleInvoice()], totalInvoices: 7 }),
  );
  const { result } = renderHookInApp(() => useClientInvoices(CLIENT));
  // 500 ms is the pause the hook makes before it asks, so each pass lets one request through.
  const pass = () => act(() => vi.advanceTimersByTimeAsync(500));
  const shown = () => [result.current.found?.asked.page, result.current.failure];
  await pass();
  expect(shown()).toEqual([0, undefined]);
  isDown = true;
  act(() => result.current.find({ page: 2 }));
  await pass();
  expect(shown()).toEqual([0, 'Busy']);
  // This raises the version, so page 0 counts as outdated once the next request fails too.
  act(() => result.current.reload());
  await pass();
  expect(shown()).toEqual([undefined, 'Busy']);
  vi.useRealTimers();
});
