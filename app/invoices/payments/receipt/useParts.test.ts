import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleClientPayment } from '#testing/samples/clientPayment.ts';
import { sampleInvoice } from '#testing/samples/invoice.ts';
import { useParts } from './useParts.ts';
import { useReceipt } from './useReceipt.ts';

test('nothing is applied before it is known what is free', async () => {
  const server = vi.fn(() => new Promise<Response>(() => {}));
  vi.stubGlobal('fetch', server);
  const payment = sampleClientPayment({}, 600);
  const options = { payment, onSaved: vi.fn(), onInvoicesChange: vi.fn() };
  const { result } = renderHookInApp(() => useParts(useReceipt(options), () => ({})));
  act(() => result.current.choose(sampleInvoice()));
  const asked = server.mock.calls.length;
  expect(await result.current.apply()).toEqual({ message: "What was applied isn't loaded yet." });
  expect(server).toHaveBeenCalledTimes(asked);
});
