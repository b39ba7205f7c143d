/*
 * Dispatches message events on the window and checks which of them reach the callbacks. Messages
 * to be ignored come first, then valid ones, then one after unmounting; calls add up over the
 * test, so this order matters.
 */
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { sampleInvoice } from '#testing/samples/invoice.ts';
import { useInvoiceMessages } from './useInvoiceMessages.ts';

test('windows of invoices notify the page, one of another origin changes nothing', () => {
  const listeners = { onUpdateItem: vi.fn(), onDeleteItem: vi.fn() };
  const { unmount } = renderHook(() => useInvoiceMessages(listeners));
  // An event made by script has an empty origin unless one is given.
  const send = (data: unknown, origin = location.origin) =>
    window.dispatchEvent(new MessageEvent('message', { data, origin }));
  const invoice = sampleInvoice();
  const [updated, deleted] = [
    { type: 'invoice-updated', invoice },
    { type: 'invoice-deleted', id: 7 },
  ];

  // Well formed, so the origin alone can hold them back.
  for (const message of [updated, deleted]) send(message, 'https://stranger.example');
  // The right origin, but null, plain text, no type, no invoice or an unknown type.
  for (const message of [null, 'invoice-deleted', {}, { type: 'invoice-updated' }, { type: 'other', id: 7 }])
    send(message);
  expect(listeners.onUpdateItem).not.toHaveBeenCalled();
  expect(listeners.onDeleteItem).not.toHaveBeenCalled();

  for (const message of [updated, deleted]) send(message);
  expect(listeners.onUpdateItem).toHaveBeenCalledExactlyOnceWith(invoice);
  expect(listeners.onDeleteItem).toHaveBeenCalledExactlyOnceWith(7);
  // The count has to stay at 1 afterwards, which shows that the listener is gone.
  unmount();
  send(deleted);
  expect(listeners.onDeleteItem).toHaveBeenCalledTimes(1);
});
